using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common;

/// <summary>How a sign-in provider started or logged in. The data is what it contributes to the sign-in at the account service.</summary>
public class InitAndLoginResult : Result
{
    public bool Disabled { get; set; }
    public bool PaymentNotSupported { get; set; }
    public string? PaymentNotSupportedReason { get; set; }

    public static InitAndLoginResult SuccessResult() => new() { Success = true };
    internal static InitAndLoginResult With(JObject data) => new() { Success = true, Data = data };
    internal static InitAndLoginResult Failed(string message) => new() { ErrorMessage = message };

    public override string ToString() => $"{base.ToString()}; Disabled:{Disabled}; Paysupport:{!PaymentNotSupported}";
}

public sealed class GooglePlayLoginResult : InitAndLoginResult
{
    public string? UserName { get; set; }
    public string? UserPhotoUrl { get; set; }
    public string? UserEmail { get; set; }
}
