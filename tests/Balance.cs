using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Content;
using Server.Host;

namespace Tests;

/// <summary>What the team balances. Tests that count with such a figure, but are not about it, find it here.</summary>
static class Balance
{
    /// <summary>So many tests count from what a new player has that it stays the same for them.</summary>
    public static void SetStartMoney(LocalServer server) => server.Get<GameContent>().Rules.newPlayer.money = ["soft 200", "hard 30"];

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
