/*
 * Defines the messages for testing the shop, the toy machine, offers and chance counters, all
 * bound to the game backend. Names that begin with "xserver" mark requests and those with
 * "xclient" mark what comes in, such as the list of offers or the gacha values. The setters also
 * have a parameterless constructor, for creation without a value.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Developer.Commands;

[CommandData(BackEnum.Game, "xserver.dev_set_pvpshop_exp")]
public sealed class DebugSetPvPShopExp(int exp) : IData
{
    [DataName("exp")] public int exp = exp;

    public DebugSetPvPShopExp() : this(0) { }
}

/// <summary>Decides the next spin of the toy machine.</summary>
[CommandData(BackEnum.Game, "xserver.dev_set_slot_pattern")]
public sealed class DebugSetSlotPatternCommand(string patternId) : IData
{
    [DataName("pattern")] public string patternId = patternId;

    public DebugSetSlotPatternCommand() : this("") { }
}

/// <summary>
/// Has no primary constructor, so the caller sets both fields after creation; left alone, the flag
/// is false.
/// </summary>
[CommandData(BackEnum.Game, "xserver.dev_activate_offer")]
public sealed class DebugActivateOfferCommand : IData
{
    [DataName("offer_id")] public string offerId = "";
    [DataName("reset_buyed")] public bool isResetBuyedCount;
}

[CommandData(BackEnum.Game, "xserver.dev_get_all_offers_id")]
public sealed class DebugGetAllOffersCommand : IData;

[CommandData(BackEnum.Game, "xclient.dev_send_all_offers")]
public sealed class OnDebugAllOffersCommand : IData
{
    [DataName("data")] public string[] offers = [];
}

/// <summary>Asks for the counters behind what the player wins by chance or by turns.</summary>
[CommandData(BackEnum.Game, "xserver.dev_get_gacha_values")]
public sealed class GetGachaValuesCommand : IData;

[CommandData(BackEnum.Game, "xclient.gacha_values")]
public sealed class OnGachaValuesCommand : IData
{
    [DataName("data")] public Dictionary<string, GachaData> data = [];
}

/// <summary>
/// Has no command name of its own, because it travels only as a value inside OnGachaValuesCommand.
/// </summary>
public sealed class GachaData : IData
{
    [DataName("last_decay")] public long lastDecay;
    [DataName("value")] public long value;
}
