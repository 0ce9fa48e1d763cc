namespace Quillfen.Network.Messages;

/// <summary>Marks what a message connection can send or receive.</summary>
public interface IWMessage;
