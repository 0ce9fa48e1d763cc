/*
 * Passes invite, stream and message requests on to the viral controller of the signed-in provider.
 * The public methods differ only in the feature, the network call and the response type that they
 * hand to Send, which does the checking and calling for them. A refusal is not thrown but comes
 * back as a completed task.
 */
using Quillfen.Kinlay.Capabilities;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Viral;

/// <summary>Invites people and writes to them through the player's social network, where it has one.</summary>
public sealed class ViralController(IKinlaySDKInner sdk) : SDKController(sdk)
{
    public MarloTask<ViralInviteResponse> SendInvite(ViralInviteRequest request) =>
        Send("Invite", SDK.Features?.Invite, request, network => network.Invite(request), error => new() { ErrorMessage = error });

    public MarloTask<ViralStreamResponse> SendStream(ViralStreamRequest request) =>
        Send("Stream", SDK.Features?.Stream, request, network => network.Stream(request), error => new() { ErrorMessage = error });

    public MarloTask<ViralMessageResponse> SendMessage(ViralMessageRequest request) =>
        Send("Message", SDK.Features?.Message, request, network => network.Message(request), error => new() { ErrorMessage = error });

    MarloTask<T> Send<T>(string kind, SupportedFeature? feature, object request, Func<ViralProviderController, MarloTask<T>> send, Func<string, T> refuse)
    {
        // A missing feature counts as unsupported, and Provider is null unless it is a social one.
        // The refusal sets only ErrorMessage; Status keeps its default 0, which is FAILED.
        if (feature is not { Supported: true } || Provider?.Viral is not { } network)
            return MarloTasksUtilities.GetCompletedTask(refuse($"{kind} requests not supported for provider  {Provider?.Id}"));
        Log.Trace($"Calling {kind} with request : " + Tools.JSONSerialize(request));
        return send(network);
    }
}
