using System.Security.Cryptography;
using Halden.Net;
using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;
using Quillfen.Network.SystemMessages;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Json;
using Server.Host;

namespace Server.Links;

/// <summary>Takes each socket to its connection: to a new one, or to the one that its key resumes.</summary>
public sealed class Front(
    Ticks ticks, TimeProvider time, Sessions sessions, Clients clients, CommandRouter router, DataParser parser, Turns turns)
{
    readonly Dictionary<string, Link> links = [];

    public Visitor Open(ISocket socket) => new(this, socket);

    /// <summary>Tells all clients the server's time anew.</summary>
    internal void TellTime()
    {
        foreach (var link in links.Values.ToArray()) link.System.Send(new FrontTimeMessage(time.GetUtcNow()));
    }

    /// <summary>Nothing when the first message is not the beginning of a connection; then the socket is closed.</summary>
    internal Link? Greet(ISocket socket, byte[] handshake)
    {
        ushort refusal = CloseCodes.ConnectionNotEnstabilished;
        switch (Read(handshake))
        {
            case SynchronizeMessage:
                byte[] key = RandomNumberGenerator.GetBytes(16);
                var link = Make(Convert.ToHexString(key));
                link.Attach(socket, handshake, key);
                return link;
            case ReconnectMessage { reconnectKey: var known }:
                if (links.TryGetValue(Convert.ToHexString(known), out link))
                {
                    link.Attach(socket, handshake, known);
                    return link;
                }
                refusal = FatalErrorsCodes.WrongReconnectKey;
                break;
        }
        socket.Close(refusal);
        return null;
    }

    Link Make(string key)
    {
        var link = new Link(CreateMapper(), ticks, time);
        links.Add(key, link);
        link.OnEnded += () => links.Remove(key);
        new Backs(link, sessions, clients, router, parser, turns, time).Serve();
        return link;
    }

    static IWMessage? Read(byte[] handshake)
    {
        try
        {
            return CreateMapper().Deserialize(WPackageToBinarySerializer.DeserealizeFromBinary(handshake));
        }
        catch (Exception)
        {
            return null; // Garbage is no handshake either.
        }
    }

    /// <summary>Commands come under their own names, which only the envelope spells out.</summary>
    static MessageToPackageMapper CreateMapper()
    {
        var mapper = QvProtocol.CreateMapper();
        mapper.RegisterFallback(new WQvMessageMapper(new JsonParser()));
        return mapper;
    }
}
