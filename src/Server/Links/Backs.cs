using Halden.Net;
using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.SystemMessages;
using Quillfen.Stratum.Data;
using Server.Host;

namespace Server.Links;

/// <summary>Opens the backs of a connection to those who are let in, and takes their commands.</summary>
public sealed class Backs(Sessions sessions, Clients clients, CommandRouter router, DataParser parser, Turns turns, TimeProvider time)
{
    const int mostBacks = 8;

    internal void Serve(Link link)
    {
        var channels = new Dictionary<string, WMessageConnection>();
        Client? client = null;

        link.System.OnRequest += (id, request) =>
        {
            if (request is FrontConnectMessage { internalMessage: AuthMessage authorization, backId: var backId }
                && sessions.Find(authorization.AuthString) is { } session && channels.Count < mostBacks && !channels.ContainsKey(backId))
                Open(id, backId, session, authorization.IsMain);
            else link.System.SendResponse(new ErrorMessage("The authorization is not valid"), id);
        };
        link.OnReached += isReached => { if (client != null) turns.Run(() => clients.Reach(client, isReached)); };
        link.OnEnded += () => Leave(client, link.EndCode == CloseCodes.NormalCloseCode);

        void Open(ushort requestId, string backId, Session session, bool isMain)
        {
            ushort number = (ushort)(channels.Count + 1);
            var channel = link.Channels.CreateConnection(number);
            channels.Add(backId, channel);
            channel.OnError += _ => link.End(FatalErrorsCodes.PackageParseError);
            channel.OnDataReceived += message =>
            {
                if (message is QvMessage command && client != null && !link.IsEnded) router.Receive(client, command);
            };
            link.System.SendResponse(new FrontBackIDMessage(number), requestId);
            channel.Send(new AckMessage("ready"));
            if (!isMain) return;
            link.System.Send(new FrontTimeMessage(time.GetUtcNow()));
            client = new(session, backId, parser, turns, channel.Send, () => channel.Send(new FrontDisconnectedMessage(0)));
            turns.Run(() => clients.Add(client));
        }
    }

    void Leave(Client? client, bool onPurpose)
    {
        if (client == null) return;
        client.HasLeft = onPurpose;
        turns.Run(() => clients.Remove(client));
    }
}
