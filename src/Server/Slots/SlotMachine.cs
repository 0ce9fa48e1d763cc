using Halden.Common;
using Halden.Data;
using Halden.Shops.SlotMachine;
using Server.Content;
using Server.Films;
using Server.Host;
using Server.Players;
using Server.Survival;

namespace Server.Slots;

/// <summary>The toy machine: takes a token, rolls once and pays. Every spin is answered, a refused one as a loss.</summary>
sealed class SlotMachine
{
    const string filmAction = "slots_film";

    readonly DeveloperMode developerMode;
    readonly FilmRequests films;
    readonly Jackpot jackpot;
    readonly OpeningFilms openings;
    readonly Random random;
    readonly Rewards rewards;
    readonly Unlocks unlocks;
    readonly ItemData[] price;
    /// <summary>Each outcome as often as its chance says.</summary>
    readonly SpinOutcome[] lots;
    readonly Dictionary<PlayerId, SpinOutcome> rigged = [];

    public SlotMachine(
        DeveloperMode developerMode, FilmRequests films, Jackpot jackpot, OpeningFilms openings,
        Random random, Rewards rewards, Unlocks unlocks, GameContent content)
    {
        this.developerMode = developerMode;
        this.films = films;
        this.jackpot = jackpot;
        this.openings = openings;
        this.random = random;
        this.rewards = rewards;
        this.unlocks = unlocks;
        price = content.Record<SlotsData>("slots").spinPrice;
        var outcomes = content.Section<SpinOutcome[]>("slots/chances_in_1000");
        lots = [.. outcomes.SelectMany(outcome => Enumerable.Repeat(outcome, outcome.chance))];
    }

    public SpinOutcome Roll() => lots[random.Next(lots.Length)];

    /// <summary>For developers: the player's next spin shows this pattern.</summary>
    public void SetNextPattern(PlayerId player, string pattern) =>
        rigged[player] = Array.Find(lots, lot => lot.pattern == pattern) ?? throw new Refusal($"There is no pattern '{pattern}'");

    [Answers]
    void Spin(SlotsSpinCommand _, Client client)
    {
        if (!CanSpin(client.Player)) client.Send(new OnSlotSpinCommand());
        else Play(client, rigged.Remove(client.Player, out var outcome) ? outcome : Roll());
    }

    [Answers, DeveloperOnly]
    void SpinJackpot(SlotsDebugJackpotCommand _, Client client)
    {
        if (!CanSpin(client.Player)) client.Send(new OnSlotSpinCommand());
        else Play(client, lots.First(lot => lot.rewards.Contains(SpinOutcome.Jackpot)));
    }

    /// <summary>Survival asks for its film with the same command, so no token is offered while a region opens.</summary>
    [Answers]
    void RequestFilm(ShowSlotsAdCommand _, Client client)
    {
        if (openings.IsOpening(client.Player)) openings.RequestFilm(client);
        else if (!IsOpen(client.Player)) FilmRequests.Decline(client);
        else films.Request(client, filmAction, onWatched: () => rewards.Give(client, films.RewardsOf(filmAction)));
    }

    [AtLogin, AtHome]
    void OfferFilm(Client client)
    {
        if (!IsOpen(client.Player)) return;
        bool isAvailable = films.CanWatch(client.Player, filmAction) && !openings.IsOpening(client.Player);
        client.Send(new OnSlotsAdAvailableCommand { isAvailable = isAvailable });
    }

    bool IsOpen(PlayerId player) => unlocks.Has(player, "slots");

    /// <summary>The console shows the machine before the trophy road has opened it.</summary>
    bool CanSpin(PlayerId player) => (IsOpen(player) || developerMode.IsOn) && rewards.CanPay(player, price);

    void Play(Client client, SpinOutcome outcome)
    {
        jackpot.Grow();
        rewards.Sell(client, price, [.. outcome.rewards.Select(Prize)]);
        client.Send(new OnSlotSpinCommand { patternId = outcome.pattern });
        // After the pattern, or the winner would see the pool emptied while his reels still turn.
        jackpot.Announce();
        OfferFilm(client);

        ItemData Prize(string text) =>
            text == SpinOutcome.Jackpot ? new(CurrencyTypeEnum.Soft, jackpot.Take(client.Player)) : ItemText.Read(text);
    }
}
