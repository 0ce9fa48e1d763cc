namespace Server.Links;

/// <summary>A socket that has come in. Its first message says which connection it carries.</summary>
public sealed class Visitor
{
    readonly Front front;
    readonly ISocket socket;
    Link? link;

    internal Visitor(Front front, ISocket socket)
    {
        this.front = front;
        this.socket = socket;
    }

    public void Receive(byte[] message)
    {
        if (link == null) link = front.Greet(socket, message);
        else link.Receive(socket, message);
    }

    public void HandleClosed(ushort code) => link?.HandleClosed(socket, code);
}
