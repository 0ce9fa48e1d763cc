using Quillfen.Network.Messages;
using Quillfen.Network.Stack;
using Quillfen.Stratum.Json;

namespace Halden.Net;

/// <summary>The messages of the game's connections: those of the protocol and the envelopes.</summary>
public static class QvProtocol
{
    /// <summary>For a peer of the game, which logs no commands.</summary>
    public static MessageToPackageMapper CreateMapper() => CreateMapper(new JsonParser(), echoes: false);

    public static MessageToPackageMapper CreateMapper(IJsonParser parser, bool echoes)
    {
        var mapper = DefaultCommands.CreateMapper();
        var envelope = new WQvMessageMapper(parser) { Echoes = echoes };
        var batch = new WQvMessageSequanceMapper(parser) { Echoes = echoes };
        mapper.Register("xserver.FAIL", new WFailMessageFoundMapper(parser));
        mapper.Register("xserver.<cmd_id>", envelope);
        mapper.Register(WQvMessageSequanceMapper.MessageName, batch);
        mapper.Register(typeof(QvMessage), envelope);
        mapper.Register(typeof(QvMessageSequance), batch);
        return mapper;
    }
}
