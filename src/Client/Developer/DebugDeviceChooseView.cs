using Engine;
using Halden.App;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer;

/// <summary>Lets a developer choose the device id, and with it the guest, that the game signs in with.</summary>
[Template(Key)]
public sealed class DebugDeviceChooseView : Widget
{
    public const string Key = "DebugDeviceChooseView";
    /// <summary>The limited id is a guest who comes back three times, and is then replaced by a new one.</summary>
    const string limited3Key = "choose_id_limited_3";
    const int returns = 3;

    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly Preferences preferences = null!;

    readonly Stack root = Column(24);
    string choosedDeviceId = "";

    public async Task<string> ChooseDeviceId(CancellationToken token = default)
    {
        string random = NewId(), limited = GetLimited(limited3Key, out int count);
        // Whoever knows an id can sign in with it.
        EngineConsole.Log($"Random device id: …{random[^4..]}");
        EngineConsole.Log($"Limited 3 device id: …{limited[^Math.Min(4, limited.Length)..]}");
        CreateItem(random, $"Random\n({random})");
        CreateItem(limited, $"Limited ({count}/{returns})\n{limited}");
        foreach (string id in settings.debugPoolDeviceId) CreateItem(id, id);

        await Wait.Until(() => choosedDeviceId != "", token);
        if (choosedDeviceId == limited) IncreaseLimited(limited3Key);
        return choosedDeviceId;
    }

    public void CreateItem(string id, string displayName)
    {
        var label = Label(Tone.Blue, "", 36);
        label.Value = Markup.Plain(displayName);
        var button = new KitButton(Tone.Blue, label).Height(148).Named($"item_{root.Object.Children.Count}");
        button.Clicked += () => choosedDeviceId = id;
        root.With(button);
    }

    /// <param name="count">How often it has been chosen.</param>
    public string GetLimited(string prefKey, out int count)
    {
        count = preferences.GetInt(CountKey(prefKey));
        if (count > returns)
        {
            count = 0;
            preferences.Set(CountKey(prefKey), 0);
            preferences.Delete(prefKey);
        }
        if (preferences.GetText(prefKey) == "") preferences.Set(prefKey, NewId());
        return preferences.GetText(prefKey);
    }

    public void IncreaseLimited(string prefKey) => preferences.Set(CountKey(prefKey), preferences.GetInt(CountKey(prefKey)) + 1);

    protected override Component Build() =>
        Layers(
            new PageBackground(Hue.Home).Fill(),
            Layers(Title("splash_device_id").Pin(.5f, 1, 0, -200), new ScrollView(root).Fill(new Edges(80, 300, 80, 80))).OnStage());

    static string CountKey(string prefKey) => prefKey + "_count";
    static string NewId() => Guid.NewGuid().ToString();
}
