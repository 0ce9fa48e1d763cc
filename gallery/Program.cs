/*
 * Reads the command line and runs one of three jobs: trying one exhibit by hand, rendering the art
 * of figures, or taking pictures of exhibits into a folder. Arguments are checked first, and names
 * that don't exist are reported by Miss. The exit code is 0 for success or help, 1 if exceptions
 * were logged while pictures were taken, and 2 for wrong arguments or unknown names.
 */
using System.Globalization;
using Engine;
using Gallery;
using Gallery.Combat;

// Pictures show the digits that the game itself has on every computer.
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
// A folder must be the first word and must not be empty or start with a dash, so a mistyped option
// doesn't become a folder.
bool isUnderstood = args is ["--try", _] or ["--art", [not '-', ..], ..] or [[not '-', ..], ..];
if (!isUnderstood)
{
    bool wantsHelp = args is ["--help"];
    (wantsHelp ? Console.Out : Console.Error).WriteLine("""
        dotnet run --project gallery -- FOLDER [WIDTHxHEIGHT] [NAME ...]   writes a picture of everything, or of what is named
        dotnet run --project gallery -- --try NAME                         opens one exhibit in a window, to be tried by hand
        dotnet run --project gallery -- --art content [FIGURE ...]         renders the pictures of all cards and prizes anew, or of those named
        """);
    return wantsHelp ? 0 : 2;
}
if (args is ["--try", var tried])
{
    if (Exhibit.All.FirstOrDefault(exhibit => exhibit.Name == tried) is not { } chosen) return Miss("exhibit", [tried]);
    Showroom.Run(chosen);
    return 0;
}
// Comes after --try, which has returned by now, and before both jobs that make pictures.
if (VirtualScreen.IsNeeded) return VirtualScreen.Run(args);
if (args is ["--art", var content, .. var figures])
{
    using var art = new ArtMaker(content);
    if (figures.Length == 0) art.Make(_ => true);
    // The filter does the work: Make runs once for each named figure, and those for which it
    // returns false are left as missing.
    string[] missing = [.. figures.Where(figure => !art.Make(id => id == figure))];
    art.Written.ForEach(Console.WriteLine);
    return missing.Length == 0 ? 0 : Miss("figure with a picture", missing);
}

// The first word after the folder made of two whole numbers around an x is the size: "800x600"
// splits into 800 and 600, while "box" gives "bo" and an empty part and stays a name.
string[]? size = args.Skip(1).Select(word => word.Split('x')).FirstOrDefault(parts => parts.Length == 2 && parts.All(part => int.TryParse(part, out _)));
string[] names = [.. args.Skip(1).Where(name => size == null || name != string.Join('x', size))];
string[] unknown = [.. names.Except(Exhibit.All.Select(exhibit => exhibit.Name))];
if (unknown.Length > 0) return Miss("exhibit", unknown);
// What the games say is nobody's interest here; failures go to the error stream.
var output = Console.Out;
// The former writer was kept just before, so the names of finished exhibits still reach the
// console.
Console.SetOut(TextWriter.Null);
using var photographer = new Photographer(args[0], int.Parse(size?[0] ?? "1080"), int.Parse(size?[1] ?? "1920"));
// Goes through the whole list and not the given names, so pictures come in order of name and a
// name given twice is taken once.
foreach (var exhibit in Exhibit.All)
{
    if (names.Length > 0 && !names.Contains(exhibit.Name)) continue;
    photographer.Take(exhibit);
    output.WriteLine(exhibit.Name);
}
return photographer.Failures == 0 ? 0 : 1;

static int Miss(string kind, string[] names)
{
    foreach (string name in names) Console.Error.WriteLine($"There is no {kind} called \"{name}\".");
    return 2;
}
