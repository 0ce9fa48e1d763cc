/*
 * Lets a caller show the accounts in conflict and await the id of the one picked. Bind has to come
 * before the window is shown, because OnShow builds the view's models from the stored variants. A
 * choice in the view only sets chosenId, which WaitChoose watches for and hands back. The event is
 * subscribed in OnShow and released in OnHide, so each showing has one handler.
 */
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Services;
using Halden.Services.Localization;
using Halden.Ui;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Backend;

namespace Halden.SignIn.MergeAccounts;

/// <summary>Two accounts have a game each: the player keeps one.</summary>
public sealed class MergeAccountsPresenter : BasePresenter<MergeAccountsView>, IDefaultBindGlobal
{
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly TimeController timeController = null!;
    [ZInject] readonly UserController userController = null!;
    [ZInject] readonly WalletController walletController = null!;
    [ZInject] readonly Clock clock = null!;
    MergeConflictResolutionVariant[] variants = [];
    bool isUseLocalData;
    string? chosenId;

    public override UILayerEnum Layer => UILayerEnum.Oops;
    public override UIFlags Flags => UIFlags.Animation;
    protected override string Key => settings.mergeAccounts;

    /// <param name="isUseLocalData">The game runs: what it shows of the current account is newer than what the server said.</param>
    public void Bind(MergeConflictResolutionVariant[] variants, bool isUseLocalData)
    {
        this.variants = variants;
        this.isUseLocalData = isUseLocalData;
        chosenId = null;
    }

    /// <summary>The account that the player keeps.</summary>
    public async Task<string> WaitChoose(CancellationToken token)
    {
        // The id is cleared once it is taken, so a second call waits for a new choice instead of
        // returning the old one.
        await Wait.Until(() => chosenId != null, token);
        string id = chosenId!;
        chosenId = null;
        return id;
    }

    protected override void OnShow()
    {
        view!.SetVariants([.. variants.Select(CreateVariantModel)]);
        view.onChoseAccount += OnChoseAccount;
    }

    protected override void OnHide() => view!.onChoseAccount -= OnChoseAccount;

    void OnChoseAccount(string id) => chosenId = id;

    MergeAccountModel CreateVariantModel(MergeConflictResolutionVariant variant)
    {
        var data = variant.Data;
        bool isCurrent = Number(data, "is_current") >= 1;
        string TimeAway()
        {
            // A last visit that lies ahead of the clock would give negative seconds; these are
            // shown as 0.
            double seconds = clock.Real - timeController.GetRealTimeSinceStartup(Number(data, "last_visit"));
            return Helper.GetShortTimeLocalizedFormat((float)Math.Max(0, seconds), localizationService);
        }

        string lastVisit = isCurrent
            ? localizationService.LocalizedOrKey("merge_account_current")
            : localizationService.Localize("merge_account_last_visit", TimeAway());
        // Only rating, soft and hard come from the running game, and only for the current account;
        // its nickname and level are still the server's.
        bool isLocal = isCurrent && isUseLocalData;
        return new((string?)data["user_id"] ?? "", lastVisit, (string?)data["nickname"] ?? "", (int)Number(data, "level"),
            isLocal ? userController.Rating : (int)Number(data, "rating"),
            isLocal ? walletController.GetMoney(CurrencyTypeEnum.Soft) : Number(data, "soft"),
            isLocal ? walletController.GetMoney(CurrencyTypeEnum.Hard) : Number(data, "hard"));
    }

    /// <summary>
    /// A key that is missing or null counts as 0, so an account without "is_current" is treated as
    /// the other one.
    /// </summary>
    static long Number(JObject data, string key) => (long?)data[key] ?? 0;
}
