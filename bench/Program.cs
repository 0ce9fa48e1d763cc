/*
 * Runs the bench from the command line. The modes for tournaments and survival come first and
 * return their own exit codes; then a virtual screen or an empty window may take over the run.
 * Otherwise it finds the measures by reflection, takes the chosen ones in order of name and writes
 * one line with tabs for each.
 */
using System.Globalization;
using Bench;
using Bench.Battles;
using Bench.Client;
using Engine;
using Quillfen.Stratum.Logging;

if (args is ["--help"])
{
    Console.WriteLine("""
        dotnet run -c Release --project bench -- [--quick] [MEASURE ...]   takes all measures, or those that are named
        dotnet run -c Release --project bench -- --tournament MATCHES      lets the server's opponents play each other
        dotnet run -c Release --project bench -- --cast MATCHES            lets the starting deck play against each of them
        dotnet run -c Release --project bench -- --survival [MATCHES]      lets plain players fight in the regions of survival

        With --quick it takes a minute, and the figures are less exact.
        What the program holds in memory is only measured by name, since that takes minutes.
        """);
    return 0;
}
if (args is ["--tournament", var matches]) return Tournament.Run(int.Parse(matches));
if (args is ["--cast", var each]) return Tournament.RunCast(int.Parse(each));
// Exactly one further argument is read as the number; otherwise it is 48.
if (args is ["--survival", .. var count]) return SurvivalTrial.Run(count is [var given] ? int.Parse(given) : 48);
if (VirtualScreen.IsNeeded) return VirtualScreen.Run(args);
if (args is [EmptyWindow.Switch]) return EmptyWindow.Run();

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// Both writers are kept before the console is muted, since the results and failures below still go
// through them.
var output = Console.Out;
var errors = Console.Error;
// What the game says is not a measure; only its failures are of interest.
Console.SetOut(TextWriter.Null);
Console.SetError(TextWriter.Null);
EngineConsole.Received += (text, trace, kind) =>
{
    if (kind == ConsoleLineKind.Exception) errors.WriteLine($"{text}\n{trace}");
};
var watch = args.Contains("--quick") ? new Watch(.02, patience: .3) : new Watch(.2, patience: .8);
string[] names = [.. args.Where(arg => arg != "--quick")];
// Nested classes are found too. Each class needs a public constructor without parameters, and all
// are made even when one is named, because the name is read from the instance.
IMeasure[] measures =
[
    .. typeof(IMeasure).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(IMeasure)) && !type.IsAbstract)
        .Select(type => (IMeasure)Activator.CreateInstance(type)!),
];
string[] unknown = [.. names.Except(measures.Select(measure => measure.Name))];
foreach (string name in unknown) errors.WriteLine($"There is no measure called \"{name}\".");
// A misspelt name ends the run before any measure is taken.
if (unknown.Length > 0) return 2;
var chosen = measures.Where(measure => names.Length == 0 ? !measure.TakesMinutes : names.Contains(measure.Name));
foreach (var measure in chosen.OrderBy(measure => measure.Name, StringComparer.Ordinal))
{
    var (ours, theirs) = measure.Take(watch);
    // Without a peer the division gives null, so both columns show a dash; 0.5 against 2 gives
    // 0.25.
    output.WriteLine($"{measure.Name}\t{ours:0.###}\t{measure.Unit}\t{theirs?.ToString("0.###") ?? "-"}\t{(ours / theirs)?.ToString("0.##") ?? "-"}");
}
return 0;
