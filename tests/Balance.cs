using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Tests;

/// <summary>What the team balances. Tests that count with such a figure, but are not about it, find it here.</summary>
static class Balance
{
    /// <param name="path">Leads to a number, or to an item such as "soft 200".</param>
    public static int Of(string path, string file = "server.json") => Count(Read(file).SelectToken(path)!);

    /// <summary>By how many an offer of the shop changes what its buyer has of a currency.</summary>
    public static int Offer(string name, string currency)
    {
        var offer = Read("server.json").SelectToken($"$..[?(@.ident == '{name}')]")!;
        return Sum("rewards") - Sum("price");

        int Sum(string items) => (offer[items] ?? new JArray()).Where(item => $"{item}".StartsWith(currency + " ")).Sum(Count);
    }

    static int Count(JToken figure) => int.Parse($"{figure}".Split(' ')[^1]);

    static JToken Read(string file) => DataParser.ParseJson(File.ReadAllText(Assets.PathOf(file)));
}
