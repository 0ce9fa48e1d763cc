using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>Makes all that one kind of account consists of.</summary>
public interface IProviderFactory
{
    IProviderGateway? CreateGateway(ProviderCommonComponents? common);
    ISocialProviderInner CreateProvider();
    InitAndLoginParams CreateInitParams(LoginType loginType);
}
