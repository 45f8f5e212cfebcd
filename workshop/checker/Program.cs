/*
 * Checks the "content" folder under the working directory and prints the findings. It exits with 2
 * for wrong arguments, 1 for findings and 0 otherwise; unnamed files don't change that code.
 */
using LanternDrift.Workshop;

if (args is not ([] or ["--unnamed"]))
{
    Console.Error.WriteLine("Usage: ./check [--unnamed]");
    return 2;
}

var review = new Review("content");
var findings = Checker.Check(review);
foreach (var finding in findings)
    Console.WriteLine(finding);

var unnamed = Checker.Unnamed(review);
if (args is not []) Console.WriteLine(string.Join('\n', unnamed));
Console.WriteLine($"{findings.Count} to mend.");
if (unnamed.Count > 0) Console.WriteLine($"{unnamed.Count} files are named by no table and no template; --unnamed lists them.");
return findings.Count == 0 ? 0 : 1;
