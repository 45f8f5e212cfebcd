using LanternDrift.Workshop;

if (args is not [var folder])
{
    Console.Error.WriteLine("Usage: Curves FOLDER-OF-THE-TABLES");
    return 2;
}

var tables = Tables.Load(folder);
if (tables.Problems.Count > 0)
{
    // Writing now would lose the refused rows.
    Console.Error.WriteLine($"Nothing was written. Mend these rows first:\n{string.Join('\n', tables.Problems)}");
    return 1;
}

try
{
    foreach (var table in Curves.Outdated(tables))
    {
        var file = table.Type.TableName + ".json";
        File.WriteAllText(Path.Combine(folder, file), TableWriter.Format(table));
        Console.WriteLine($"Wrote {file}, {table.Count} rows.");
    }
}
catch (KeyNotFoundException missing)
{
    Console.Error.WriteLine($"{missing.Message} Every keeper needs level 1 of its three skills typed in.");
    return 1;
}

return 0;
