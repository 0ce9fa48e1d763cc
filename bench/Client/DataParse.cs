using Newtonsoft.Json.Linq;
using Tests;

namespace Bench.Client;

/// <summary>All data files with ten times our cards become records. Peer: the same text becomes a tree of JSON.</summary>
sealed class DataParse : IMeasure
{
    const int times = 10;
    static readonly string[] cards = ["towers", "spells", "pawns"];

    public string Name => "data.parse";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        var files = DataFile.All.Select(file => (File: file, Text: (cards.Contains(file.Name) ? Multiply(file.Json) : file.Json).ToString())).ToArray();
        var (ours, theirs) = watch.Compare(
            () => Array.ForEach(files, file => file.File.Read(file.Text)),
            () => Array.ForEach(files, file => JObject.Parse(file.Text)));
        return (ours / 1e6, theirs / 1e6);
    }

    static JObject Multiply(JObject table) =>
        new(Enumerable.Range(0, times).SelectMany(copy => table.Properties().Select(card => new JProperty($"{card.Name}_{copy}", card.Value))));
}
