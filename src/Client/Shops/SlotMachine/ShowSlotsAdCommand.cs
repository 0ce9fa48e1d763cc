using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Shops.SlotMachine;

/// <summary>Asks for a film: for the toy machine, or to shorten the wait for a survival region.</summary>
[CommandData(BackEnum.Game, "xserver.slots_show_ad")]
public sealed class ShowSlotsAdCommand : IData;
