using Quillfen.Kinlay.Capabilities;
using Quillfen.Kinlay.Sdk;
using Quillfen.Kinlay.Viral;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers;

/// <summary>Sends invitations and messages through a social network; each network has its own.</summary>
public class ViralProviderController(ISocialProviderInner provider, IViralMessageNormalizer? normalizer) : ProviderController(provider)
{
    IViralMessageNormalizer? normalizer = normalizer;

    public Application? Application { get; set; }
    protected Dictionary<string, string>? AttachmentUrlTranslation { get; private set; }

    public virtual void SetAttachmentUrlTranslation(Dictionary<string, string> map) => AttachmentUrlTranslation = map;
    public virtual MarloTask<ViralInviteResponse> Invite(ViralInviteRequest request) => throw new NotImplementedException("must be implemented");
    public virtual MarloTask<ViralStreamResponse> Stream(ViralStreamRequest request) => throw new NotImplementedException("must be implemented");
    public virtual MarloTask<ViralMessageResponse> Message(ViralMessageRequest request) => throw new NotImplementedException("must be implemented");

    /// <summary>Fits a copy of the message to the network's limits.</summary>
    public ViralRequestMessage NormalizeMessage(ViralRequestMessage message, ViralMessageFeatures features)
    {
        if (normalizer == null)
        {
            if (Provider.CommonComponents?.Serializer is not { } serializer) return message;
            normalizer = new ViralMessageNormalizer(serializer);
        }
        var copy = message.Clone();
        normalizer.Normalize(copy, features);
        return copy;
    }
}
