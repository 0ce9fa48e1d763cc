using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Stratum.Utils;

namespace Quillfen.Network.Stack;

/// <summary>The game's facade: it tells of all backs at once, and can forget one.</summary>
public sealed class BrindleServerFacade(
    WSProtocolBuilder builder, IReadOnlyList<Uri> frontUris, params IEnumerable<ISingleMessageMapper> mappers)
    : MarloServerFacade(builder, frontUris, mappers)
{
    /// <summary>Every message of a back, from the first one on, with the back's id.</summary>
    public event Action<string, IWMessage>? OnBackMessageReceived;

    public override bool IsConnected(string backId) => backId != "" && base.IsConnected(backId);

    /// <summary>The other backs and the connection to the front stay.</summary>
    public void UnregisterBackConnectionData(string backId)
    {
        Backs.Remove(backId.ValidateEmptyString(nameof(backId)));
        if (IsConnected(backId)) Controllers.frontController.CloseConnection(backId);
    }

    protected override void HandleOpened(WConnectionEntry back)
    {
        back.connection.OnDataReceived += message => OnBackMessageReceived?.Invoke(back.backStringId, message);
        back.connection.OnError += RaiseError;
    }
}
