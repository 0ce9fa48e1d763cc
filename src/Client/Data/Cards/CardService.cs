/*
 * Loads the game's cards, units, buffs and level prices, and answers lookups from memory
 * afterwards. LoadService runs the four loads together, then triggers OnCardsLoaded, so lookups
 * are complete only after that event. Each load awaits its data before it clears its dictionary,
 * so a failed read leaves the former entries in place. GetTower, GetPawn and GetBuff throw for an
 * unknown id, while the Find methods and GetCardSync return null.
 */
using Engine;
using Halden.App;
using Halden.Combat.Buffs;
using Halden.Combat.Modules;
using Halden.Common;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Data.Cards;

/// <summary>All cards, units, buffs and level prices of the game. The models are shared: who changes one takes a copy.</summary>
public sealed class CardService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    /// <summary>
    /// Keeps the order of insertion, which LoadTowerCards sets and GetCards passes on.
    /// </summary>
    readonly OrderedDictionary<CardId, ICard> cards = [];
    readonly Dictionary<CardId, PawnModel> pawns = [];
    readonly Dictionary<string, BuffDef> buffs = [];
    readonly Dictionary<CardRarityEnum, CardLevelPriceModel> cardLevelPrices = [];

    public async Task LoadService(CancellationToken token)
    {
        EngineConsole.Log("Load cards...");
        // The loads can overlap because each fills a dictionary of its own. If one fails, the
        // exception surfaces here and the event is not triggered.
        await Task.WhenAll(LoadBuffs(token), LoadCardPrices(token), LoadPawnCards(token), LoadTowerCards(token));
        EngineConsole.Log($"Loaded {cards.Count} cards");
        eventDispatcher.Trigger<OnCardsLoaded>();
    }

    /// <summary>Nothing for an unknown card.</summary>
    public ICard? GetCardSync(CardId cardId) => cards.GetValueOrDefault(cardId);
    public Task<ICard?> GetCard(CardId cardId) => Task.FromResult(GetCardSync(cardId));

    /// <summary>Those that can be in a deck: towers, then towers that send units, then spells.</summary>
    public IEnumerable<ICard> GetCards() => cards.Values.Where(card => card.Playable);
    public IEnumerable<ICard> GetPlayableCardsSync() => GetCards();
    /// <summary>In the order of the catalogue.</summary>
    public IEnumerable<ICard> GetCards(IReadOnlyCollection<CardId> cardIds) => cards.Values.Where(card => cardIds.Contains(card.Id));
    /// <summary>
    /// Does not look at Playable, so it also finds a nexus that cannot be in a deck.
    /// </summary>
    public ICard? GetNexusCard() => cards.Values.FirstOrDefault(card => card.Tag == CardTag.Nexus);

    /// <summary>
    /// Throws for the id of a spell too, since the cast then gives null.
    /// </summary>
    public TowerModel GetTower(CardId cardId) => GetCardSync(cardId) as TowerModel ?? throw new ArgumentException($"Tower with id {cardId} not found");
    public PawnModel GetPawn(CardId cardId) => FindPawn(cardId) ?? throw new ArgumentException($"Pawn with id {cardId} not found");
    public BuffDef GetBuff(string id) => FindBuff(id) ?? throw new ArgumentException($"Buff with id {id} not found");
    public PawnModel? FindPawn(CardId cardId) => pawns.GetValueOrDefault(cardId);
    public BuffDef? FindBuff(string id) => buffs.GetValueOrDefault(id);

    public int GetCardFirstLevel(CardRarityEnum rarity) => GetLevels(rarity).StartLevel;
    public int GetCardLastLevel(CardRarityEnum rarity) => GetLevels(rarity).MaxLevel;

    /// <summary>What reaching the level costs, at least that of the rarity's first level.</summary>
    public bool GetCardLevelPrice(CardRarityEnum rarity, int level, out PriceModel price)
    {
        bool known = cardLevelPrices.TryGetValue(rarity, out var levels);
        // A level below the start is raised to it: with a start level of 3, asking for level 1
        // gives the cost of level 3. A level without an entry gives an empty price, yet the method
        // still returns true.
        price = known ? new PriceModel(levels!.GetCost(Math.Max(level, levels.StartLevel))) : PriceModel.Empty;
        return known;
    }

    public bool GetCardLevelUpReward(CardRarityEnum rarity, int level, out ItemData[] reward)
    {
        bool known = cardLevelPrices.TryGetValue(rarity, out var levels);
        // The level is not raised to the start level here, unlike for the price; one without an
        // entry gives an empty array.
        reward = known ? levels!.GetRewards(level) : [];
        return known;
    }

    public RequirementData[] GetReqs(CardId cardId) => GetCardSync(cardId)?.Reqs ?? [];

    public async Task LoadTowerCards(CancellationToken token)
    {
        var towers = gameDictionaryFactory.SpawnAsync<string, CardData>("towers", token);
        var spells = gameDictionaryFactory.SpawnAsync<string, SpellData>("spells", token);
        await Task.WhenAll(towers, spells);
        cards.Clear();
        var towerModels = towers.Result.Records().Select(data => new TowerModel(data));
        // False sorts before true and the sort is stable, so towers A (spawner), B, C are added as
        // B, C, A. Towers and spells share one set of ids, and Add throws on a duplicate.
        foreach (var tower in towerModels.OrderBy(tower => tower.HasModule<ISpawner>())) cards.Add(tower.Id, tower);
        foreach (var spell in spells.Result.Records()) cards.Add(spell.id, new SpellModel(spell));
    }

    public async Task LoadPawnCards(CancellationToken token)
    {
        var dictionary = await gameDictionaryFactory.SpawnAsync<string, PawnData>("pawns", token);
        pawns.Clear();
        foreach (var pawn in dictionary.Records()) pawns.Add(new(pawn.id), new PawnModel(pawn));
    }

    public async Task LoadBuffs(CancellationToken token)
    {
        var dictionary = await gameDictionaryFactory.SpawnAsync<string, BuffDef>("buffs", token, parseWithType: true);
        buffs.Clear();
        // The first buff with an id wins; a later one is only logged, so that it does not stop the
        // load.
        foreach (var buff in dictionary.Records())
            if (!buffs.TryAdd(buff.Id, buff)) EngineConsole.LogException(new ArgumentException($"There are two buffs with the id {buff.Id}"));
    }

    public async Task LoadCardPrices(CancellationToken token)
    {
        var dictionary = await gameDictionaryFactory.SpawnAsync<CardLevelPriceData>("card_prices", token);
        cardLevelPrices.Clear();
        // Each rarity under the level-ups needs a start level as well, or the model's constructor
        // throws.
        foreach (var rarity in dictionary.Data.levelUps.Keys) cardLevelPrices.Add(rarity, new(rarity, dictionary.Data));
    }

    CardLevelPriceModel GetLevels(CardRarityEnum rarity) => cardLevelPrices.GetValueOrDefault(rarity) ?? throw new ArgumentException($"No levels for {rarity}");
}
