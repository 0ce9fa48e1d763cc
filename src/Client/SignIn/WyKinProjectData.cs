/*
 * Holds the servers by name and the values of the account, several of which StatisticModel copies
 * into each event.
 */
using Quillfen.Kinlay.Backend;

namespace Halden.SignIn;

/// <summary>What the account service says about the game's servers and this player's account.</summary>
public sealed class WyKinProjectData : EmptyProjectData
{
    /// <summary>
    /// Starts empty, so the properties below give null for a server that is not listed. Names must
    /// match in case: "game" does not find "Game".
    /// </summary>
    public Dictionary<string, PumiceShopBackEndData> backends = [];
    public string? static_host, dynamic_host, ml_host, realm, extraId, partner, client_min_version, client_last_version, stat_project;
    public uint usuid;
    public double regdate;
    public int visits;

    public PumiceShopBackEndData? game => backends.GetValueOrDefault("Game");
    public PumiceShopBackEndData? userInfo => backends.GetValueOrDefault("UserInfo");
    public PumiceShopBackEndData? jackpot => backends.GetValueOrDefault("Jackpot");
    public PumiceShopBackEndData? guilds => backends.GetValueOrDefault("Guilds");
}
