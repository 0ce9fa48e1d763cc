/*
 * Asks for consent in a native dialog and turns its button callbacks into a task.
 * ShowGDPRCompliance makes a completion source, shows the dialog and waits, while OnButton
 * receives the presses. The neutral button stores the consent and completes the task; the other
 * two open a document and leave the question standing. An exception on the way is logged and
 * becomes false.
 */
using Engine;
using Halden.Services.Localization;
using Halden.Ui.NativeDialog;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;

namespace Halden.SignIn;

/// <summary>Asks the player for consent to the rules, before anybody is signed in.</summary>
public sealed class GDPRService : IDefaultBindGlobal
{
    public const string GDPR_SAVE_KEY = "gdpr", AgreementPath = "/agreement", PolicyPath = "/privacy";
    public const string
        TITLE_KEY = "privacy_policy/title",
        DESCRIPTION_KEY = "privacy_policy/description",
        DESCRIPTION_KEY_PLAIN_TEXT = "privacy_policy/description_plain_text",
        ACCEPT_KEY = "privacy_policy/button/accept",
        EULA_KEY = "privacy_policy/button/eula",
        POLICY_KEY = "privacy_policy/button/privacy_policy";

    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly SystemEvents system = null!;
    /// <summary>
    /// The first instance gives Accept something to complete when ShowDialog is called on its own.
    /// </summary>
    TaskCompletionSource<bool> taskCompletionSource = new();

    public static string AGREEMENT_URL => ServiceAddress.Of(ServiceAddress.Hosts.DefaultDomain, AgreementPath).AbsoluteUri;
    public static string POLICY_URL => ServiceAddress.Of(ServiceAddress.Hosts.DefaultDomain, PolicyPath).AbsoluteUri;

    /// <summary>True once the player has accepted; there is no other way on.</summary>
    public async Task<bool> ShowGDPRCompliance()
    {
        try
        {
            // Renewed before the dialog appears: a completed source cannot be used again, and the
            // answer must reach the one awaited below.
            taskCompletionSource = new();
            ShowDialog();
            return await taskCompletionSource.Task;
        }
        catch (Exception error)
        {
            EngineConsole.LogException(error);
            return false;
        }
    }

    /// <summary>
    /// Positive is the policy, neutral is accept and negative is the agreement. Just the neutral
    /// one closes the dialog, so the player can read both documents and still answer.
    /// </summary>
    public void ShowDialog() => NativeDialogHelper.Show(new NativeDialogParams(
        localizationService.LocalizedOrKey(TITLE_KEY), localizationService.Localize(DESCRIPTION_KEY, WrapHref(POLICY_URL), WrapHref(AGREEMENT_URL)),
        localizationService.LocalizedOrKey(POLICY_KEY), localizationService.LocalizedOrKey(ACCEPT_KEY), localizationService.LocalizedOrKey(EULA_KEY),
        Cancelable: false, CancelableOnTouchOutside: false, CloseOnPositive: false, CloseOnNeutral: true, CloseOnNegative: false, OnButton));

    public static string WrapHref(string address) => $"\"{address}\"";

    void OnButton(NativeButtonType button)
    {
        switch (button)
        {
            case NativeButtonType.Neutral: Accept(); break;
            case NativeButtonType.Positive: Open("POLICY", POLICY_URL); break;
            case NativeButtonType.Negative: Open("Eula", AGREEMENT_URL); break;
        }
    }

    void Open(string button, string address)
    {
        EngineConsole.Log("Click " + button);
        system.Open(address);
    }

    void Accept()
    {
        EngineConsole.Log("Click Neutral");
        // Written out before the task completes, so the consent is stored by the time the sign-in
        // goes on.
        preferences.Set(GDPR_SAVE_KEY, 1);
        preferences.Save();
        // False means that this question was answered before, which is logged and not thrown.
        if (taskCompletionSource.TrySetResult(true)) EngineConsole.Log("GDPR adopted by user");
        else EngineConsole.LogError("Can't set result for task in GDPR!");
    }
}
