using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Providers;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Sdk;

/// <summary>Starts providers in their right order.</summary>
public sealed class InitController(Factory factory)
{
    /// <param name="withServerDataAuth">A session names the provider: one that is logged in need not do so again.</param>
    public async MarloTask<InitAndLoginResult> InitProvider(
        bool withServerDataAuth, Platform platform, ISocialProviderInner provider,
        InitAndLoginParams? initParams, JObject? applicationData, CancellationToken token)
    {
        var type = provider.Id;
        Log.Trace($"InitController.InitProvider() Start Init and Login for Provider:{type}");
        var expected = factory.CreateProviderInitParams(type, LoginType.Common);
        if (initParams != null && initParams.GetType() != expected.GetType())
        {
            string message = $"InitController.InitProvider: Use initParams with type {expected.GetType().Name} instead of {initParams.GetType().Name}";
            Log.Error(message);
            Log.Trace($"InitController.InitProvider() Finished:{type}");
            return InitAndLoginResult.Failed(message);
        }
        var result = await provider.Init(platform, applicationData, initParams ?? expected);
        if (!result.Success) return result;
        if (withServerDataAuth && provider.LoggedIn)
        {
            Log.Trace($"InitController.InitProvider() Finished Login (success:was already logged in) for {type}");
            return provider.LastLoginResult!;
        }
        result = await provider.Login(token);
        Log.Trace($"InitController.InitProvider() Finished Login. Provider:{type}, Success: {result.Success}{ErrorOf(result)}");
        return result;
    }

    public async MarloTask<Result> InitPayment(IPaymentProviderInner? payment, PaymentInitParams? initParams)
    {
        Log.Trace($"InitController.InitPayment() PaymentProvider:{payment?.Provider}");
        if (payment == null) throw new ArgumentNullException(nameof(payment), "InitPayment was given null payment parameter!");
        var result = await payment.Init(initParams ?? new());
        Log.Trace($"InitController.InitPayment() Finished. Provider: {payment.Provider}, Success: {result.Success}{ErrorOf(result)}");
        return result;
    }

    static string ErrorOf(Result result) => result.Success ? "" : ", Error: " + result.ErrorMessage;
}
