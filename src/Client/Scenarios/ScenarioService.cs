using System.Diagnostics.CodeAnalysis;
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Ui;
using Quillfen.Stratum.Logging;

namespace Halden.Scenarios;

/// <summary>The missions, the lessons of the menu, and what on the screen they point at.</summary>
public sealed class ScenarioService : IService
{
    const double longestSearch = 30;

    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly Clock clock = null!;

    readonly Dictionary<string, IUILocator> locators = [];
    readonly Dictionary<string, RectTransform> elements = [];
    List<MissionModel> missions = [];
    List<TutorialModel> tutorials = [];
    bool isMetaStepActive;

    /// <summary>The missions that wait for their start; null for none.</summary>
    public string? MissionPvP { get; private set; }
    public string? MissionPvE { get; private set; }
    /// <summary>The mission starts when the player presses the start button.</summary>
    public bool AutostartMission { get; private set; }

    public async Task LoadService(CancellationToken token)
    {
        missions = [.. (await gameDictionaryFactory.SpawnAsync<string, MissionData>("missions", token)).Records().Select(data => new MissionModel(data))];
        var data = (await gameDictionaryFactory.SpawnAsync<TutorialsData>("tutorials", token)).Data;
        var listed = data.tutorials ?? throw new InvalidDataException("The lessons have no list 'missions'");
        tutorials = [.. listed.Select(tutorial => new TutorialModel(tutorial))];
    }

    public IReadOnlyList<MissionModel> GetMissions() => missions;
    public MissionModel? GetMission(string missionId) => missions.Find(mission => mission.Id == missionId);
    public IReadOnlyList<TutorialModel> GetTutorials() => tutorials;

    public void SetAutostartMission(string missionId, bool pve, bool isAutostart)
    {
        AutostartMission = isAutostart;
        if (pve) MissionPvE = missionId;
        else MissionPvP = missionId;
    }

    public void ResetAutostartMission()
    {
        MissionPvE = null;
        MissionPvP = null;
    }

    /// <summary>A lesson of the menu is being shown.</summary>
    public bool IsSomeMetaStepActive() => isMetaStepActive;
    public void SetMetaStepActive(bool active) => isMetaStepActive = active;

    // What lessons point at

    public void RegisterUIElement(string key, RectTransform element)
    {
        EngineConsole.Log("Register tutorial ui element " + key);
        elements.Add(key, element);
    }

    public void UnregisterUIElement(string key)
    {
        EngineConsole.Log("Unregister tutorial ui element " + key);
        elements.Remove(key);
    }

    public void RegisterLocator(IUILocator locator)
    {
        EngineConsole.Log("Register tutorial ui locator " + locator.LocatorId);
        locators.Add(locator.LocatorId, locator);
    }

    public void UnregisterLocator(string locatorId)
    {
        EngineConsole.Log("Unregister tutorial ui locator " + locatorId);
        locators.Remove(locatorId);
    }

    /// <param name="key">The name of a registered element, else a path of objects from the top of the interface.</param>
    public bool TryGetUIElement(string key, [NotNullWhen(true)] out RectTransform? element)
    {
        if (elements.TryGetValue(key, out element)) return true;
        // No deep search: a requirement asks for a missing element in every frame.
        var found = guiController.GetRoot().Object;
        foreach (string name in key.Split('/')) found = found?.Children.FirstOrDefault(child => child.Name == name);
        element = found?.Rect;
        return element is not null;
    }

    public RectTransform GetUIElement(string key) =>
        TryGetUIElement(key, out var element) ? element : throw new KeyNotFoundException("Tutorial UI element not found: " + key);

    /// <summary>Waits until a window shows the item; for at most 30 seconds of game time.</summary>
    /// <param name="autoScroll">The item to scroll to; empty for none.</param>
    public async Task<RectTransform> GetUIElement(string rootId, string targetId, string subTargetId, string autoScroll, CancellationToken token)
    {
        double end = clock.Scaled + longestSearch;
        IUILocator? locator = null;
        RectTransform? target = null;
        await Wait.Until(() =>
        {
            if (locators.TryGetValue(rootId, out locator)) target = locator.GetUITarget(targetId, subTargetId);
            return target is not null || clock.Scaled > end;
        }, token);
        if (locator is null) throw new TimeoutException($"Tutorial UI element not found: Locator '{rootId}' not found");
        if (target is null)
            throw new TimeoutException(
                $"Tutorial UI element not found: Target not found (locator '{rootId}', id '{targetId}', subid '{subTargetId}'");
        if (autoScroll != "") locator.JumpTo(autoScroll);
        return target;
    }
}
