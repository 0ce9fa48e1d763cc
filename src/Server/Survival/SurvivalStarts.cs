using System.Security.Cryptography;
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Halden.Pve;
using Quillfen.Stratum.Logging;
using Server.Combat;
using Server.Combat.Modes;
using Server.Host;
using Server.Matches;
using Server.Players;

namespace Server.Survival;

/// <summary>Starts survival matches, and takes saved ones up again.</summary>
sealed class SurvivalStarts(
    RegionCatalogue catalogue, Regions regions, SavedMatchStore saves, SurvivalResults results,
    Contenders contenders, PlayerStore players, DeckStore decks, BattleContent content,
    Matches.Matches matches, Schedule schedule, Clients clients, TimeProvider time, Random random)
{
    /// <summary>Seconds after its end time in which a save is still taken up: the client asks after its loading screen.</summary>
    const int ResumeGrace = 60;

    long Now => time.GetUtcNow().ToUnixTimeSeconds();

    [Answers]
    void Start(StartPvECommand command, Client client) => StartOrAbort(client, () =>
    {
        if (saves.Find(client.Player) is { IsPaid: false }) throw new Refusal("A match is saved");
        var progress = regions.FindOpen(client.Player, command.region) ?? throw new Refusal("The region is not open");
        var region = catalogue.Find(command.region)!;
        var contender = contenders.Of(client.Player, command.usedDeck);
        KeepAsLastDeck(contender);

        var recording = Recording.Of(region.Plan(progress.CampCards!), random.Next(), contender);
        string key = RandomNumberGenerator.GetHexString(16, lowercase: true);
        string deckName = decks.All(client.Player).Single(deck => deck.id == command.usedDeck).name;
        var saved = new SavedMatch(client.Player, key, region.Id, deckName, saves.Digest, recording)
        {
            EndTime = Now + region.SaveSeconds
        };
        saves.Delete(client.Player); // One that is claimed, or in a region that an update has removed, may still lie there.
        Open(client, recording.Begin(content, client.Player), saved);
    });

    [Answers]
    void Resume(ResumePvECommand _, Client client) => StartOrAbort(client, () =>
    {
        var saved = saves.Find(client.Player) ?? throw new Refusal("No match is saved");
        if (saved.Recording == null || Now > saved.EndTime + ResumeGrace) throw new Refusal("The saved match has run out");
        Open(client, Replay(saved), saved);
    });

    /// <summary>These commands have no transaction, so the client would never hear of a refusal and would load for ever.</summary>
    void StartOrAbort(Client client, Action start)
    {
        try
        {
            if (matches.Of(client.Player) != null) throw new Refusal("A match is running");
            start();
        }
        catch (Refusal refusal)
        {
            EngineConsole.Log($"No survival match for player {client.Player}: {refusal.Message}");
            client.Send(new OnFindMatchCanceled());
        }
    }

    /// <summary>A recording that no longer plays runs out at once, so that its player can claim it and is not stuck with it.</summary>
    Siege Replay(SavedMatch saved)
    {
        try
        {
            var siege = saved.Recording!.Replay(content, saved.Player, saves.Cards(saved.Player), saved.Steps);
            // A match that was left during its start delay goes on after it: the client shows its introduction meanwhile.
            while (siege.Battle.PlayTime < 0) siege.Battle.Step();
            return siege.Battle.Result == null ? siege : throw new Refusal("The recording ends too early");
        }
        catch (Refusal)
        {
            saves.Save(saved with { Digest = "" });
            throw;
        }
    }

    void Open(Client client, Siege siege, SavedMatch saved)
    {
        var plan = new MatchPlan(matches.NextNumber(), saved.Recording!.Plan.MapId, GameModeEnum.PvE);
        var match = new SurvivalMatch(plan, siege, saved, saves, schedule, clients, time);
        matches.Add(match, () => new() { [client.Player] = results.Settle(match) });
        client.Send(new OnPvEStartCommand
        {
            backend = plan.LeadAway(client),
            match = new() { deck = [.. saved.Recording.Deck], mapId = plan.MapId, matchKey = match.Seat.Key }
        });
    }

    void KeepAsLastDeck(Contender contender)
    {
        var player = players.Get(contender.Player);
        player.LastDeckPvE = [.. contender.Deck.Select(card => new CardId(card, contender.CardLevel(card)))];
        players.Save(player);
    }
}
