/*
 * Carries the marketing data that AdjustController sends; the DataName of each field is its key in
 * the data.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Services.Attribution;

/// <summary>Tells the server where this installation has come from.</summary>
[CommandData(BackEnum.Game, "xserver.update_marketing_data")]
public sealed class UpdateMarketingDataCommand(
    string partner, string adjustId, string hAdjustId, string advertisingId, string idfa, string idfv,
    string arrivedPartner, string arrivedInstallReferrerRaw) : IData
{
    [DataName("partner")] public string partner = partner;
    /// <summary>
    /// Stands before adjustId here but after it in the constructor. All the arguments are strings,
    /// so swapped ones would still compile.
    /// </summary>
    [DataName("h_adjust_id")] public string hAdjustId = hAdjustId;
    [DataName("adjust_id")] public string adjustId = adjustId;
    [DataName("advertising_id")] public string advertisingId = advertisingId;
    [DataName("idfa")] public string idfa = idfa;
    [DataName("idfv")] public string idfv = idfv;
    [DataName("arrived_partner")] public string arrivedPartner = arrivedPartner;
    [DataName("arrived_install_referrer_raw")] public string arrivedInstallReferrerRaw = arrivedInstallReferrerRaw;

    /// <summary>
    /// Allows creation without arguments; the fields then hold empty strings, not null.
    /// </summary>
    public UpdateMarketingDataCommand() : this("", "", "", "", "", "", "", "") { }
}
