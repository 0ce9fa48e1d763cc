using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.SystemMessages;

namespace Quillfen.Network.Stack;

/// <summary>The protocol's own messages, the same for both sides.</summary>
public static class DefaultCommands
{
    public static MessageToPackageMapper CreateMapper()
    {
        var mapper = new MessageToPackageMapper(new());
        mapper.Register(new FatalErrorMessageMapper(), isSystem: true);
        mapper.Register(new ConfigMessageMapper(), isSystem: true);
        mapper.Register(new ReconnectMessageMapper(), isSystem: true);
        mapper.Register(new AcknowledgeMessageMapper(), isSystem: true);
        mapper.Register(new ParameterlessMapper<PingMessage>("wconnection.ping"), isSystem: true);
        mapper.Register(new ErrorMessageMapper(), isSystem: true);
        mapper.Register(new ParameterlessMapper<ZombieMessage>("wconnection.zombie"), isSystem: true);
        mapper.Register(new SynchronizeMessageMapper(), isSystem: true);
        mapper.Register(new FrontTimeMessageMapper());
        mapper.Register(new FrontBackIDMessageMapper());
        mapper.Register(new FrontDisconnectedMessageMapper());
        mapper.Register(new ParameterlessMapper<FrontRequestTime>("front.request_time"), isSystem: true);
        mapper.Register(new FrontConnectMessageMapper(mapper));
        mapper.Register(new ParameterlessMapper<FrontDisconnectMessage>("front.disconnect"));
        mapper.Register(new FrontClientBroadcastMessageMapper(mapper));
        mapper.Register(new AuthMessagesMapper());
        mapper.Register(new ACKMessagesMapper());
        return mapper;
    }
}
