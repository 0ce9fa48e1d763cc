/*
 * Lets a client open up to eight numbered channels over one link and passes their commands on.
 * Serve hooks the link's events: connect requests on the system channel lead to OnRequest and
 * Open, and each back's messages lead to Receive and on to the router. The main back creates the
 * client that the other backs depend on, and Leave removes it when that back closes or the link
 * ends. Clients are added, reached and removed inside turns.
 */
using Halden.Net;
using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.SystemMessages;
using Quillfen.Stratum.Data;
using Server.Host;

namespace Server.Links;

/// <summary>The backs of one connection: opens them to those who are let in, takes their commands and closes them.</summary>
sealed class Backs(Link link, Sessions sessions, Clients clients, CommandRouter router, DataParser parser, Turns turns, TimeProvider time)
{
    const int mostBacks = 8;

    readonly List<Back> open = [];
    /// <summary>Set while the main back is open. The other backs answer only as long.</summary>
    Client? client;

    public void Serve()
    {
        link.System.OnRequest += OnRequest;
        link.OnReached += OnReached;
        link.OnEnded += () => Leave(onPurpose: link.EndCode == CloseCodes.NormalCloseCode);
    }

    void OnRequest(ushort requestId, IWMessage request)
    {
        if (link.IsEnded) return;
        // Find also renews the session's life, even when Opens or HasRoomFor then turns the
        // request down.
        if (request is FrontConnectMessage { internalMessage: AuthMessage authorization, backId: var id }
            && sessions.Find(authorization.AuthString) is { } session && session.Opens(id) && HasRoomFor(id, authorization.IsMain))
            Open(requestId, id, session, authorization.IsMain);
        else link.System.SendResponse(new ErrorMessage("The authorization is not valid"), requestId);
    }

    bool HasRoomFor(string id, bool isMain) => open.Count < mostBacks && !open.Exists(back => back.Id == id || (back.IsMain && isMain));

    void Open(ushort requestId, string id, Session session, bool isMain)
    {
        // The lowest free number: with 1 and 3 open it is 2. HasRoomFor has left at least one
        // free, and 0 belongs to the link's system channel.
        ushort number = (ushort)Enumerable.Range(1, mostBacks).First(number => !open.Exists(back => back.Number == number));
        var back = new Back(id, number, isMain, link.Channels.CreateConnection(number));
        open.Add(back);
        back.Channel.OnError += _ => link.End(FatalErrorsCodes.PackageParseError);
        back.Channel.OnDataReceived += message => Receive(back, message);
        link.System.SendResponse(new FrontBackIDMessage(number), requestId);
        back.Channel.Send(new AckMessage("ready"));
        if (!isMain) return;
        link.System.Send(new FrontTimeMessage(time.GetUtcNow()));
        // Sending can overflow the backlog and end the link. Leave has then already run without a
        // client, so one added now would never be removed.
        if (link.IsEnded) return;
        client = new(session, id, parser, turns, batch => Send(back, batch), CloseAll);
        turns.Run(() => clients.Add(client));
    }

    void Receive(Back back, IWMessage message)
    {
        if (link.IsEnded) return;
        if (message is FrontDisconnectMessage) Close(back, onPurpose: true);
        else if (client is { Session.IsEnded: true }) CloseAll();
        else if (client != null && message is QvMessage command) router.Receive(client, command);
    }

    void Send(Back back, IWMessage message)
    {
        // A batch can come after its back was closed; it is dropped.
        if (open.Contains(back) && !link.IsEnded) back.Channel.Send(message);
    }

    void CloseAll()
    {
        // Iterates over a copy, because Close removes from the list. The notice goes first, since
        // Send ignores a back that is no longer in it.
        foreach (var back in open.ToArray())
        {
            Send(back, new FrontDisconnectedMessage(0));
            Close(back, onPurpose: false);
        }
    }

    void Close(Back back, bool onPurpose)
    {
        open.Remove(back);
        back.Channel.Dispose();
        if (back.IsMain) Leave(onPurpose);
    }

    void OnReached(bool isReached)
    {
        if (client is { } present) turns.Run(() => clients.Reach(present, isReached));
    }

    void Leave(bool onPurpose)
    {
        if (client is not { } leaving) return;
        // Cleared before the turn, so that a further call finds nobody left to remove.
        client = null;
        leaving.HasLeft = onPurpose;
        turns.Run(() => clients.Remove(leaving));
    }

    sealed record Back(string Id, ushort Number, bool IsMain, WMessageConnection Channel);
}
