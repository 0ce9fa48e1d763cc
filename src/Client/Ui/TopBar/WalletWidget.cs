/*
 * Shows one counter of the top bar and opens the window that belongs to it. GetCurrency is the
 * centre: drawing, clicks and flying rewards ask it what the counter stands for at that moment,
 * since one without a fixed currency changes with the top bar mode. UpdateView then shows the
 * money container, the level container or neither. For flying rewards GetFloatIconsParameters
 * hands out a landing place and a callback, through which the shown amount grows.
 */
using System.Numerics;
using Engine;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Progression.Profile;
using Halden.Services.Localization;
using Halden.Shops.BankShop;
using Halden.Shops.Exchanger;
using Halden.Shops.SlotMachine;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.TopBar;

/// <summary>A counter of the top bar: one currency, or without one whatever the window below the bar asks for, as the player's level.</summary>
public sealed class WalletWidget(CurrencyTypeEnum type = CurrencyTypeEnum.Unknown) : Widget
{
    [ZInject] readonly BankShopPopupPresenter bankShopPopupPresenter = null!;
    [ZInject] readonly BankShopPresenter bankShopPresenter = null!;
    [ZInject] readonly CurrencyShopPresenter currencyShopPresenter = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly ProfilePresenter profilePresenter = null!;
    [ZInject] readonly SlotsPresenter slotsPresenter = null!;
    [ZInject] readonly UserController userController = null!;
    [ZInject] readonly WalletController walletController = null!;
    readonly Counter mainContainer = new();
    readonly Stack levelContainer = Layers();
    readonly Text levelLabel = Label("", 40);
    readonly Bar progressBar = new(50, Filling.Ready, .52f);

    public bool IsAuto => type == CurrencyTypeEnum.Unknown;
    public CurrencyTypeEnum CurrentCurrency => type;

    /// <summary>What the counter shows now; false when it is no currency.</summary>
    public bool GetCurrency(out CurrencyTypeEnum currency, out bool isLevel)
    {
        currency = type;
        isLevel = false;
        // A fixed currency never depends on the mode. Otherwise Default gives false with isLevel
        // false, Level gives false with isLevel true, and the two token modes give true.
        if (!IsAuto) return true;
        var mode = guiController.GetTopBarMode();
        isLevel = mode == TopBarModeEnum.Level;
        currency = mode switch
        {
            TopBarModeEnum.Default or TopBarModeEnum.Level => CurrencyTypeEnum.Unknown,
            TopBarModeEnum.CasinoToken => CurrencyTypeEnum.CasinoToken,
            TopBarModeEnum.PvpShop => CurrencyTypeEnum.PvpShop,
            _ => throw new ArgumentOutOfRangeException("mode", mode, "Unknown top bar mode"),
        };
        return currency != CurrencyTypeEnum.Unknown;
    }

    /// <summary>
    /// Runs on money and user events and on enabling. Nothing here listens for a change of mode, so
    /// whoever changes it has to call this for a counter that follows the mode.
    /// </summary>
    public void UpdateView()
    {
        bool hasCurrency = GetCurrency(out var currency, out bool isLevel);
        mainContainer.Object.Active = hasCurrency;
        levelContainer.Object.Active = isLevel;
        if (hasCurrency)
        {
            // The second value is true for the currencies that OnPurchaseClick can open a shop
            // for. A new currency needs a case here, and one there if it can be bought.
            var (color, sells) = currency switch
            {
                CurrencyTypeEnum.Soft => (Colors.Soft, false),
                CurrencyTypeEnum.Hard => (Colors.Hard, true),
                CurrencyTypeEnum.CasinoToken => (Colors.Token, true),
                CurrencyTypeEnum.PvpShop => (Colors.Coin, false),
                _ => throw new ArgumentOutOfRangeException("currencyType", currency, "Unknown resource type"),
            };
            mainContainer.Show(IconOf(currency), color, sells);
            mainContainer.Amount = walletController.GetMoney(currency);
        }
        // Before the first profile there is no level.
        else if (isLevel && userController.Level >= 0) ShowLevel();
    }

    public void ShowLevel()
    {
        levelLabel.Value = $"{userController.Level}";
        if (userController.IsMaxLevel(userController.Level)) ShowMaxLevel();
        else ChangeExp(userController.GetUserTotalExp(), userController.GetUserReqExp());
    }

    public void ShowMaxLevel()
    {
        progressBar.Text = localizationService.LocalizedOrKey("player_max_level");
        progressBar.Value = 0;
    }

    /// <summary>
    /// Takes the total experience, not the part within the level, because it also serves as the
    /// callback for flying experience. The level is worked out from that total, so it can rise
    /// while icons land. Both calls take an int, so the total has to fit one.
    /// </summary>
    public void ChangeExp(long totalExp, long reqExp)
    {
        int level = userController.GetUserLevelByTotalExp((int)totalExp), exp = userController.GetUserExpByTotal((int)totalExp);
        levelLabel.Value = $"{level}";
        if (userController.IsMaxLevel(level)) ShowMaxLevel();
        else
        {
            progressBar.Text = $"{exp}/{reqExp}";
            // With 30 of 120 the bar stands at .25. A requirement of zero or less gives an empty
            // bar instead of a division by zero.
            progressBar.Value = reqExp > 0 ? (float)exp / reqExp : 0;
        }
    }

    /// <summary>Where icons of a reward land on this counter, and who shows the growing amount.</summary>
    public TopBarFloatIconParameters GetFloatIconsParameters(TopBarModeEnum topBarMode, CurrencyTypeEnum currency)
    {
        GetCurrency(out var shown, out bool isLevel);
        // Experience lands on the level only if this counter shows the level now; a fixed currency
        // counter never does.
        bool isExp = topBarMode == TopBarModeEnum.Level && isLevel;
        var landing = isExp ? levelLabel.Rect : mainContainer.Icon.Rect;
        var place = landing.Position;
        var camera = guiController.RenderCamera;
        // What nobody sees flies away over the upper edge.
        if (!Object.IsLive || shown != currency) place.Y = camera.ToWorld(new(0, camera.Pixels.Y + landing.Size.Y * camera.Scale)).Y;
        return isExp
            ? new(place, new(68), CurrencyTypeEnum.Unknown, new VectorIcon("experience"), ChangeExp)
            : new(place, new(68), currency, IconOf(currency), ShowAmount);

        // Asks again on each call, because the mode may have changed while the icons were in the
        // air; the amount of one currency must not be written over another. The second number
        // matters only for experience.
        void ShowAmount(long amount, long _)
        {
            GetCurrency(out var shownNow, out bool _);
            if (shownNow == currency) mainContainer.Amount = amount;
        }
    }

    public void OnPurchaseClick()
    {
        // Nothing opens during a spin of the slots, nor from a counter that shows no currency.
        if (!slotsPresenter.IsSpinCompleted || !GetCurrency(out var currency, out _)) return;
        if (currency == CurrencyTypeEnum.Hard && !bankShopPopupPresenter.IsShown)
        {
            // Over an overlay the bank comes as a popup; otherwise the bank shop jumps to the
            // currency. With the popup already shown the click does nothing.
            if (mainPresenter.HasOverlay()) bankShopPopupPresenter.LoadAndShowWindow(currency, Object.Life).Forget();
            else bankShopPresenter.JumpTo(currency);
        }
        else if (currency == CurrencyTypeEnum.CasinoToken && !currencyShopPresenter.IsShown)
            currencyShopPresenter.LoadAndShowWindow(ExchangerTypeEnum.CasinoTokens, Object.Life).Forget();
    }

    protected override Component Build() =>
        Layers(
            mainContainer.Fill(new Edges(0, 14, 0, 14)),
            levelContainer.With(progressBar.Size(192, 50).Pin(0, .5f, 164, 0), Level(levelLabel).Pin(0, .5f, 45, 0)).Fill())
        .On(null).Size(262, 92);

    protected override void Created()
    {
        mainContainer.Plus.Clicked += OnPurchaseClick;
        // The whole counter is a button, but ShowProfile acts only while it shows the level.
        Object.Add(new DefaultButton()).Clicked += ShowProfile;
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnMoneyChanged>(UpdateView);
        eventDispatcher.Subscribe<OnUserUpdated>(UpdateView);
        // Money and experience may have changed while the counter was disabled and heard no
        // events.
        UpdateView();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnMoneyChanged>(UpdateView);
        eventDispatcher.Unsubscribe<OnUserUpdated>(UpdateView);
    }

    void ShowProfile()
    {
        // GetCurrency has to run first, as it sets isLevel; false alone is not enough, since the
        // Default mode gives false as well.
        if (!GetCurrency(out _, out bool isLevel) && isLevel && slotsPresenter.IsSpinCompleted)
            profilePresenter.LoadAndShowWindow(userController.GetSelfProfileModel(), Object.Life).Forget();
    }

    /// <summary>
    /// A currency without an icon path gets the question mark.
    /// </summary>
    Sprite IconOf(CurrencyTypeEnum currency) => Assetry.LoadSprite(walletController.GetCurrencyIconPath(currency) ?? "icons/question");

    /// <param name="OnProgressChanged">Takes the amount to show and, for experience, what the next level needs.</param>
    public sealed record TopBarFloatIconParameters(Vector2 Pos, Vector2 Size, CurrencyTypeEnum Currency, Sprite Sprite, Action<long, long> OnProgressChanged);
}
