/*
 * Opens game windows and tries services on behalf of the developer's console: logs, sample
 * dialogs, practice films, offers, reminders and fog settings. Methods that depend on a condition
 * check it with Needs or NeedsMenu first and do nothing when it does not hold. Windows that open
 * beneath the console go through PointBehind, which leaves a hint in the status line before the
 * loading starts. Loads are started without being awaited, except in Restart, and the results of
 * quick switches are reported through Say or the status line.
 */
using System.Globalization;
using Engine;
using Halden.Developer.Commands;
using Halden.Developer.Log;
using Halden.Match.Bubbles;
using Halden.Pve.Road;
using Halden.RemoteLog;
using Halden.Services.Ads;
using Halden.Services.Ads.Practice;
using Halden.Shops.Offers;
using Halden.Shops.SlotMachine;
using Halden.SignIn;
using Halden.SignIn.MergeAccounts;
using Halden.Ui.HardUpdate;
using Halden.Ui.Oops;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Backend;
using Quillfen.Network.Http;
using Quillfen.Stratum.Events;
using static Halden.Ui.HardUpdate.HardUpdatePresenter;

namespace Halden.Developer.Panel;

// The functions that show windows and try the game's services.
public sealed partial class DebugView
{
    /// <summary>
    /// Added to the answers of both ads switches, because GetAdsReady and ShowAdsVideo ask films
    /// and not adsService.
    /// </summary>
    const string filmsIgnoreIt = "It is only kept: films ignore it";

    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GDPRService gdprService = null!;
    [ZInject] readonly HardUpdatePresenter hardUpdatePresenter = null!;
    [ZInject] readonly LogPresenter logPresenter = null!;
    [ZInject] readonly MergeAccountsPresenter mergeAccountsPresenter = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    [ZInject] readonly PracticeFilms films = null!;
    [ZInject] readonly SlotsPresenter slotsPresenter = null!;
    [ZInject] readonly SurvivalPresenter survivalPresenter = null!;
    [ZInject] readonly SystemEvents system = null!;

    public void ShowGameConsole() => logPresenter.LoadAndShowWindow(Token).Forget();

    /// <summary>
    /// The flag is static, so it belongs to no single bubble and keeps its value after this view is
    /// gone.
    /// </summary>
    public void ShowDebugBubbleUi()
    {
        EntityBubble.showBubbleDigits = !EntityBubble.showBubbleDigits;
        Say($"Health digits: {EntityBubble.showBubbleDigits}");
    }

    public void SendFullSkein() => eventDispatcher.Trigger<OnSendFullSkein>();
    public void OnShowVersionWindowHard() => ShowVersionWindow(HardUpdateResult.ShowHard);
    public void OnShowVersionSoftWindow() => ShowVersionWindow(HardUpdateResult.ShowSoft);

    /// <summary>
    /// Shows the oops window with sample texts for the AlreadyConnection reason. It is awaited with
    /// the caller's token, so a failure reaches the caller instead of being forgotten here.
    /// </summary>
    public async Task Restart(CancellationToken token)
    {
        PointBehind();
        await oopsPresenter.TryShowWindow(OopsReasonEnum.AlreadyConnection, "test message", "test", "test_area", token);
    }

    public void ShowSlotsView()
    {
        // In a match the machine would take the match's rewards for its prizes.
        if (!NeedsMenu() || !Needs(slotsPresenter.IsSpinCompleted, "The reels are turning")) return;
        // The hint comes after both checks, so it does not cover the reason for a refusal.
        PointBehind();
        slotsPresenter.LoadAndShowWindow(Token).Forget();
    }

    public void OnTestUrl() => system.Open(ServiceAddress.Of(ServiceAddress.Hosts.StaticDev, DeveloperTools.TestPagePath).AbsoluteUri);
    public void SetSlotPattern(string patternId) => Send(new DebugSetSlotPatternCommand(patternId));
    public void ShowGdprWindow() => gdprService.ShowGDPRCompliance().Forget();
    public void GetAdsReady() => Say($"Rewarded video ready == {films.IsRewardedVideoAvailable}");

    public void ShowAdsVideo()
    {
        if (Needs(films.IsRewardedVideoAvailable, "No film is ready")) films.ShowRewardedVideo(PracticeFilms.DefaultPlacement);
    }

    /// <param name="value">Hours from leaving the game to its reminder.</param>
    public void OftenNotifs(float value)
    {
        // Checked before anything is stored: a refused delay leaves the earlier preference as it
        // was.
        if (!Needs(DeveloperTools.IsReminderDelay(value), $"A delay is from 0 to {DeveloperTools.LongestReminderDelay} hours")) return;
        int count = settings.backToGameNotifications.Length;
        // The preference holds one delay for each configured notification, all equal. With three
        // notifications and a value of 0.5, the stored text is [0.5,0.5,0.5].
        preferences.Set(DeveloperTools.ReminderDelaysKey, JsonConvert.SerializeObject(Enumerable.Repeat(value, count)));
        Say(string.Create(CultureInfo.InvariantCulture, $"Notification debug time {value} (length {count})"));
    }

    /// <summary>
    /// Stores the regions as a JSON array under the key that survivalPresenter gives. "a, b"
    /// becomes ["a","b"]; an empty text becomes [""], an array with one empty name, since empty
    /// entries are not removed.
    /// </summary>
    public void SetFogRegions(string value) =>
        preferences.Set(survivalPresenter.FogKey, JsonConvert.SerializeObject(value.Split(',', StringSplitOptions.TrimEntries)));

    public void ActivateOffer(string offerId, bool isResetBuyedCount) => ActivateOfferAsync(offerId, isResetBuyedCount).Forget();
    public void ForceSyncStore() => Send(new ForceSyncBankCommand());

    public void SetAdsAvailable()
    {
        // The answer below reads the flag back from the service, so it shows what the service
        // holds and not what was asked for.
        adsService.SetDebugAvailable(true);
        statusLine.Show($"Ads available: {adsService.IsDebugAvailable}. {filmsIgnoreIt}");
    }

    public void ToggleAdsAlwaysAvailable()
    {
        adsService.SetDebugAlwaysAvailable(!adsService.IsDebugAlwaysAvailable);
        Say($"Ads always available: {adsService.IsDebugAlwaysAvailable}. {filmsIgnoreIt}");
    }

    public void HideDebugView() => eventDispatcher.Trigger<DebugButton.OnHideDebugView>();

    public void ShowMergeView()
    {
        PointBehind();
        // The window gets its two variants before it is loaded. Both samples are alike, with the
        // same id and no data, so the choice between them shows the window and not a real
        // conflict.
        mergeAccountsPresenter.Bind([Sample(), Sample()], isUseLocalData: false);
        ShowMergeViewUntilChoice().Forget();

        static MergeConflictResolutionVariant Sample() => new("id1", Data: [], AuthParams: new JObject(), PrevRequestAuth: "");
    }

    /// <summary>The window has no way out of its own: whoever has asked closes it.</summary>
    async Task ShowMergeViewUntilChoice()
    {
        // Without the console's Token, closing the console does not cancel this load.
        await mergeAccountsPresenter.LoadAndShowWindow(CancellationToken.None);
        // The view is asked for once the load has been awaited, which is what the null-forgiving
        // mark relies on. The wait is tied to the life of the merge window, not to that of the
        // console.
        await mergeAccountsPresenter.WaitChoose(mergeAccountsPresenter.GetView()!.Object.Life);
        mergeAccountsPresenter.CloseWindow();
    }

    /// <summary>
    /// Returns the task of the command, so that ActivateOffer can forget it while another caller
    /// could await it. Token ties the sending to the life of this view.
    /// </summary>
    Task ActivateOfferAsync(string offerId, bool isResetBuyedCount) =>
        commandServer.SendCommandWithTransaction(new DebugActivateOfferCommand { offerId = offerId, isResetBuyedCount = isResetBuyedCount }, Token);

    /// <summary>
    /// Both version windows come through here and differ by the result they pretend to have
    /// received. The load takes no token of the console, so it goes on when the console closes.
    /// </summary>
    void ShowVersionWindow(HardUpdateResult type)
    {
        PointBehind();
        hardUpdatePresenter.LoadAndShowWindow(type, CancellationToken.None).Forget();
    }

    void PointBehind() => statusLine.Show("The window is behind the console: press F12");
}
