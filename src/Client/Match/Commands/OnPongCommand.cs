/*
 * An empty message; its arrival is all that it tells.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.pong")]
public sealed class OnPongCommand : IData;
