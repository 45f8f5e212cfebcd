using LanternDrift.Workshop;

if (args.Length == 0 || (args.Length == 1 && !Console.IsInputRedirected))
{
    Console.Error.WriteLine("Usage: ./text KEY ENGLISH SIMPLIFIED TRADITIONAL, or lines of these four between | on the input.");
    return 2;
}

try
{
    TextFiles.Set(args[0], args.Length > 1 ? [args[1..]] : Lines());
    return 0;
}
catch (FormatException refused)
{
    Console.Error.WriteLine($"Nothing was written. {refused.Message}");
    return 1;
}

static IEnumerable<string[]> Lines()
{
    using var input = new StreamReader(Console.OpenStandardInput());
    return input.ReadToEnd().Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('|'));
}
