using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>A match that does not come about.</summary>
[CommandData(BackEnum.Game, "xclient.match.abort")]
public sealed class OnFindMatchCanceled : IData;
