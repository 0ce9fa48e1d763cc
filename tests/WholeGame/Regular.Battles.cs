/*
 * Plays the player's duels, practice and survival through the buttons and cards of the client. A
 * step sets the wanted ending, enters the match with clicks and waits. PlayOn, called while
 * waiting, drags random cards and, unless the duel is to be fought out, lets Decide settle it on
 * the server. Survival goes another way: leaving it must leave a saved siege behind, which a later
 * step resumes or claims, so one has to be begun first.
 */
using Engine;
using Gallery.Pve;
using Halden.Data;
using Halden.Match;
using Halden.Pve;
using Halden.Shops.SlotMachine;
using Server.Content;
using Server.Matches;
using Server.Missions;
using Server.Survival;

namespace Tests;

sealed partial class Regular
{
    /// <summary>How the running duel is to end. A month of whole duels would take too long, so most are cut short.</summary>
    Ending ending;

    /// <summary>
    /// FoughtOut leaves the result to the cards. The others let PlayOn call Decide, where
    /// WinWithToken differs from Win just in the chance of a token: 1 instead of .2.
    /// </summary>
    enum Ending { FoughtOut, Win, WinWithToken, Loss }

    /// <summary>
    /// Losses and draws count too, so a duel that a mishap has spoilt still moves the sum.
    /// </summary>
    long Duels => Record.Wins + Record.Losses + Record.Draws;
    PveService Survival => Game.Get<PveService>();
    bool HasSavedSiege => Survival.GetRawSavedMatch() != null;

    public void GoesThroughTheLessons()
    {
        bool HasPrize() => IsInMenu && Road.IsRewardClaimed("paper", "paper_1");
        ending = Ending.Win;
        Do("goes through the lessons", HasPrize, () => WaitFor("the lessons' end", HasPrize, longestWay, PlayOn));
    }

    public void FightsADuelOut() => Duel("fights a duel out", Ending.FoughtOut);
    public void WinsADuel() => Duel("wins a duel", Ending.Win);
    public void LosesADuel() => Duel("loses a duel", Ending.Loss);

    public void Practises() => Do("practises", () =>
    {
        // Practice does not pass through StartDuel, so the ending is set here; else PlayOn would
        // go by that of the last duel.
        ending = Ending.Win;
        Click("hamburgerButton", "practiceButton");
        WaitFor("the practice", () => !IsInMenu);
    });

    /// <summary>The machine opens by itself when a win has brought a token.</summary>
    public void WinsATokenAndPlaysTheToyMachine() => Do("plays the toy machine", () =>
    {
        StartDuel(Ending.WinWithToken);
        WaitFor("the menu", () => IsInMenu, longestWay, PlayOn);
        // Only a mishap excuses a machine that stayed shut, as it may have cost him the win.
        if (!Game.Get<SlotsPresenter>().IsShown && Fate.HasStruck) return;
        if (Owns(CurrencyTypeEnum.Soft) >= 1000)
            Click("TopBarView/auto/Plus", "shop_item_tokens_one", "price_0", "CurrencyShopView/closeButton");
        for (int spins = 0; spins < 3 && Owns(CurrencyTypeEnum.CasinoToken) > 0; spins++)
        {
            Click("spinKey");
            WaitFor("the reels", () => Game.Get<SlotsPresenter>().IsSpinCompleted);
            Game.Run(random.Next(4));
        }
    });

    public void BeginsSurvivalAndLeavesIt() => Do("begins survival and leaves it", () => HasSavedSiege, () =>
    {
        EnterSurvival();
        // Having no match at all also ends this wait, not just a play time of 20; else a siege
        // that is already over would hold him here.
        WaitFor("the first waves", () => Game.Match() is not { Battle.PlayTime: < 20 }, meanwhile: PlayACard);
        // In an outage the server may save the match and end it before he has left.
        WaitFor("the way out", () => IsInMenu || IsReady("endGameButton"), meanwhile: () =>
        {
            if (!TryClick("freezeGameButton")) TryClick("pauseButton");
        });
        if (!IsInMenu) Click("endGameButton");
    });

    public void ResumesSurvivalAndFightsItOut() => Do("resumes survival", () => !HasSavedSiege, () =>
    {
        EnterSurvival();
        Game.Run(SurvivalPlayer.Intro);
        WaitFor("the line", () => IsConnected);
        var pilot = new SampleSiege(Game.App.Scope);
        WaitFor("the last wave", () => IsInMenu, longestWay, () =>
        {
            // While the line is down the pilot stands still, but the wait goes on.
            if (IsConnected) pilot.Tick();
        });
    });

    public void ClaimsTheExpiredSurvival() => Do("claims the expired survival", () => !HasSavedSiege, () =>
    {
        string claim = Survival.HasRewardsForCurrentMatch() ? "claimRewardWithResultsButton" : "claimRewardNoResultsButton";
        Click("tab_survival", claim);
        WaitFor("the road", () => Game.Has("flag_0") && !HasWindowOpen);
    });

    void Duel(string what, Ending wanted)
    {
        long before = Duels;
        Do(what, () => Duels > before, () => StartDuel(wanted));
        // However often the deed was tried, just one duel may be counted: after 5 the sum has to
        // be 6.
        Assert.Equal(before + 1, Duels);
    }

    void StartDuel(Ending wanted)
    {
        ending = wanted;
        Click("startButton");
        WaitFor("the search", () => !IsInMenu);
    }

    void EnterSurvival()
    {
        Click("tab_survival", "flag_0", HasSavedSiege ? "continueMatchButton" : "startMatchButton");
        WaitFor("the siege", () => Game.Get<GameService>().IsValidGame);
    }

    /// <summary>In whatever duel he finds himself.</summary>
    void PlayOn()
    {
        const double shortDuel = 9;
        // Nothing is done before the clock of the battle runs or once it has a result, so Decide
        // can't strike a finished match.
        if (!Game.Get<GameService>().IsValidGame || Game.Match() is not { Battle: { PlayTime: > 0, Result: null } } match) return;
        if (match is MissionMatch { Script.IsOver: false }) return;
        if (ending == Ending.FoughtOut || match is SurvivalMatch || match.Battle.PlayTime < shortDuel) PlayACard();
        else Decide(match);
    }

    void Decide(Match match)
    {
        // The rule belongs to the server and outlives this duel, so each call sets it, also back
        // to .2.
        Game.Server!.Get<GameContent>().Rules.match.winBonus.tokenChance = ending == Ending.WinWithToken ? 1 : .2f;
        var side = match.Seats.Single(seat => seat.Player == Game.Self()).Side;
        var loser = ending == Ending.Loss ? side : side.Other;
        match.Battle.HealthRules.TakeDamage(loser.Nexus, float.MaxValue, null);
    }

    /// <summary>Any card onto any of his cells: whether he can pay it and whether it fits there is for the game to say.</summary>
    void PlayACard()
    {
        int slot = random.Next(4);
        if (!Game.Get<GameService>().IsValidGame || !Game.PointAt($"cards/{slot}")) return;
        var hand = new MatchHand(Game);
        // With no cell to build on he plays nothing: the index into an empty array would throw.
        if (hand.Field.GetBuildArea(hand.Player).ToArray() is not [_, ..] ground) return;
        Game.Drag(hand.Pixel(slot), hand.Pixel(ground[random.Next(ground.Length)]));
    }
}
