using Quillfen.Network.Messages;
using Quillfen.Network.Stack;

namespace Halden.Net;

/// <summary>The messages of the game's connections: those of the protocol and the envelopes.</summary>
public static class QvProtocol
{
    public static MessageToPackageMapper CreateMapper()
    {
        var mapper = DefaultCommands.CreateMapper();
        var envelope = new WQvMessageMapper();
        var batch = new WQvMessageSequanceMapper();
        mapper.Register("xserver.FAIL", new WFailMessageFoundMapper());
        mapper.Register("xserver.<cmd_id>", envelope);
        mapper.Register(WQvMessageSequanceMapper.MessageName, batch);
        mapper.Register(typeof(QvMessage), envelope);
        mapper.Register(typeof(QvMessageSequance), batch);
        return mapper;
    }
}
