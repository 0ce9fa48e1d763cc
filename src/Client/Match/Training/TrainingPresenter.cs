/*
 * Keeps the list of saved boards in step with the preferences and the view, and carries out what
 * the player asks of them. LoadWindow reads the list before OnShow hands it to the view and
 * attaches the handlers. The view returns the very objects it was given, so a state is found in
 * the list by reference. Creating, saving and deleting change the list, then go through
 * WriteStates, which stores it and refreshes the view. Loading changes no board here; it triggers
 * an event once the state has passed the checks.
 */
using System.Globalization;
using Engine;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match.Results;
using Halden.Ui;
using Halden.Ui.Hint;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Training;

/// <summary>The window of a training, from its preparation to the end of its match. It keeps the saved boards, its "states".</summary>
public sealed class TrainingPresenter : BasePresenter<TrainingView>
{
    /// <summary>
    /// The second key holds a position in the list stored under the first, so both must change
    /// together when the list shifts.
    /// </summary>
    const string mapsKey = "training_maps_3", indexKey = "training_maps_3_index";

    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameResultsPresenter gameResultsPresenter = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly Preferences preferences = null!;

    List<TrainingMapData> maps = [];
    /// <summary>
    /// Set by Read when something fails and cleared once the player has been told, on opening the
    /// popup.
    /// </summary>
    bool hasDamagedStates;

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.training;

    /// <summary>-1 for none.</summary>
    int CurrentIndex
    {
        // The cast to uint rejects negatives along with the upper bound: -1 becomes 4294967295,
        // which is above any count. Missing or unreadable text gives -1 too, and so does an index
        // that the list has outgrown.
        get => int.TryParse(preferences.GetText(indexKey), CultureInfo.InvariantCulture, out int index) && (uint)index < maps.Count ? index : -1;
        set => preferences.Set(indexKey, value.ToString(CultureInfo.InvariantCulture));
    }

    public override Task<bool> LoadWindow(CancellationToken token)
    {
        ReadStates();
        return base.LoadWindow(token);
    }

    protected override void OnShow()
    {
        ShowStates();
        view!.onCreateState += OnCreateState;
        view.onLoadState += OnLoadState;
        view.onSaveState += OnSaveState;
        view.onDeleteState += OnDeleteState;
        view.onOpenStates += OnOpenStates;
        eventDispatcher.Subscribe<OnGameEnded>(OnGameEnded);
    }

    /// <summary>
    /// Mirrors OnShow. A handler left attached would run twice for one click after the next show.
    /// </summary>
    protected override void OnHide()
    {
        view!.onCreateState -= OnCreateState;
        view.onLoadState -= OnLoadState;
        view.onSaveState -= OnSaveState;
        view.onDeleteState -= OnDeleteState;
        view.onOpenStates -= OnOpenStates;
        eventDispatcher.Unsubscribe<OnGameEnded>(OnGameEnded);
    }

    void OnOpenStates()
    {
        if (hasDamagedStates) Refuse("training_states_damaged");
        hasDamagedStates = false;
    }

    void OnCreateState(string name)
    {
        // Taken before Add, the count is the index of the new state: with two saved it is 2. Until
        // Add has run, the getter would still report -1.
        CurrentIndex = maps.Count;
        maps.Add(TakeBoard(name));
        WriteStates();
        Report("State created", "training_state_saved");
    }

    void OnLoadState(TrainingMapData state)
    {
        // Throws if the state is not one of the objects now in the list, as after a ReadStates
        // that the view was not told of.
        int index = IndexOf(state);
        if (IsOfAnotherMap(state)) Refuse("training_state_other_map");
        else if (!state.Fits(gameService.CurrentGame!.Level!.Map, cardService)) Refuse("training_state_unfit");
        else
        {
            CurrentIndex = index;
            eventDispatcher.Trigger(new OnTrainingPrepareLoadState(state));
            Report("State loaded", "training_state_loaded");
        }
    }

    void OnSaveState(TrainingMapData state)
    {
        int index = IndexOf(state);
        if (IsOfAnotherMap(state))
        {
            ReadStates(); // The view has renamed the state already; reading undoes that.
            ShowStates();
            Refuse("training_state_other_map");
            return;
        }
        CurrentIndex = index;
        // A new object takes the old one's place, with the name that the view has already written
        // into the state.
        maps[index] = TakeBoard(state.name);
        WriteStates();
        Report("State saved", "training_state_saved");
    }

    void OnDeleteState(TrainingMapData state)
    {
        // The current state is remembered as an object, since removal shifts positions: with the
        // third of three current (2), deleting the first makes it 1. Deleting the current one
        // itself gives -1.
        var current = maps.ElementAtOrDefault(CurrentIndex);
        maps.Remove(state);
        CurrentIndex = current == null ? -1 : maps.IndexOf(current);
        WriteStates();
        EngineConsole.Log("State deleted");
    }

    void OnGameEnded(OnGameEnded ev)
    {
        CloseWindow();
        if (!ev.Immediate) gameResultsPresenter.LoadAndShowWindow(Constants.noPlayer, GetDisposeToken()).Forget();
    }

    TrainingMapData TakeBoard(string name) =>
        new(name, gameService.CurrentGame!.MapId, [.. entityService.GetEntities(onlyValids: true)], gameService);

    bool IsOfAnotherMap(TrainingMapData state) => state.mapId != gameService.CurrentGame!.MapId;

    int IndexOf(TrainingMapData state) =>
        maps.IndexOf(state) is var index and >= 0 ? index : throw new ArgumentException($"Map not from a list {state.name}");

    void ShowStates() => view!.ApplyStates([.. maps], CurrentIndex);

    void WriteStates()
    {
        preferences.Set(mapsKey, dataParser.Serialize(maps));
        ShowStates();
    }

    /// <summary>A state that can't be read is left out, and the others are kept.</summary>
    void ReadStates()
    {
        // Text that isn't a JSON array fails the cast and ends as an empty list, while a missing
        // preference is an empty array from the start and counts as no damage.
        var entries = Read(() => (JArray)DataParser.ParseJson(preferences.GetText(mapsKey, "[]"))) ?? [];
        var parser = dataParser.Strict();
        // Each entry has its own Read, so one failure yields one null, which OfType drops.
        maps = [.. entries.Select(entry => Read(() => parser.Parse<TrainingMapData>(entry))).OfType<TrainingMapData>()];
    }

    T? Read<T>(Func<T?> parse) where T : class
    {
        try
        {
            // A null result is thrown so that it takes the same path as a parse error: logged,
            // flagged and returned as null.
            return parse() ?? throw new JsonException("It is empty");
        }
        catch (Exception error)
        {
            EngineConsole.LogWarning($"A saved training state can't be read: {error.Message}");
            hasDamagedStates = true;
            return null;
        }
    }

    void Report(string log, string key)
    {
        EngineConsole.Log(log);
        hintPresenter.Say(key, HintTypeEnum.Good);
    }

    void Refuse(string key) => hintPresenter.Say(key, HintTypeEnum.Bad);
}
