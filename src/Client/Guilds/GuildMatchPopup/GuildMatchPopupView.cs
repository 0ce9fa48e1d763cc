/*
 * Holds the choice of a map and a match length, and hands both to onMatchStart when the player
 * starts. Buttons and public click methods alike go through SetMap and SetTime, which clamp the
 * value and redraw the stepper, so the fields stay in range. Each time the popup is enabled, the
 * choice returns to the first map and 300 seconds.
 */
using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.GuildMatchPopup;

[Template("guild_match_popup")]
public sealed class GuildMatchPopupView : Popup
{
    /// <summary>
    /// All in seconds. Both limits are multiples of the step, as is the default, so stepping lands
    /// exactly on 60 and 1200.
    /// </summary>
    const float defaultMatchTime = 300, minMatchTime = 60, maxMatchTime = 1200, matchTimeStep = 30;

    [ZInject] readonly MapService mapService = null!;
    readonly Stepper mapStepper = new("back", "forward"), timeStepper = new("minus", "plus", "timer");
    readonly KitButton startMatchButton = new(Tone.Yellow, "general_btn_start"), closeButton = Close();
    string[] mapIds = [];
    int currentMapIndex;
    float currentTime;

    /// <summary>With the map's id and the seconds of the match.</summary>
    public event Action<string, float>? onMatchStart;

    public override Button? EscapeButton => closeButton;
    public override Button? EnterButton => startMatchButton;

    public void ClearGuild()
    {
        SetMap(0);
        SetTime(defaultMatchTime);
    }

    public void OnPreviousMapClick() => SetMap(currentMapIndex - 1);
    public void OnNextMapClick() => SetMap(currentMapIndex + 1);
    public void OnDownMatchTimeClick() => SetTime(currentTime - matchTimeStep);
    public void OnUpMatchTimeClick() => SetTime(currentTime + matchTimeStep);

    /// <summary>
    /// Without maps there is nothing to index, and the click does nothing.
    /// </summary>
    public void OnMatchStartClick()
    {
        if (mapIds.Length > 0) onMatchStart?.Invoke(mapIds[currentMapIndex], currentTime);
    }

    protected override Component Content()
    {
        var title = TitleBar(Heading("guild_friendly_battle_title"));
        var map = Column(12, Header(Label("guild_match_map", 36)), mapStepper);
        var time = Column(12, Header(Label("guild_match_time", 36)), timeStepper);
        return Column(40, title, map, time, startMatchButton.Size(560, 124), closeButton);
    }

    protected override void Created()
    {
        // Has to be filled before Enabled, whose ClearGuild shows the first map.
        mapIds = [.. mapService.GetMapIds()];
        closeButton.Object.Add(new CloseViewButton());
        mapStepper.Stepped += direction => SetMap(currentMapIndex + direction);
        timeStepper.Stepped += direction => SetTime(currentTime + direction * matchTimeStep);
        startMatchButton.Clicked += OnMatchStartClick;
    }

    protected override void Enabled()
    {
        base.Enabled();
        ClearGuild();
    }

    void SetMap(int index)
    {
        // At least 0, because Math.Clamp throws if its upper bound is below the lower. With no
        // maps the index stays 0, the name is empty and both directions are off; with three, index
        // 3 becomes 2.
        int last = Math.Max(0, mapIds.Length - 1);
        currentMapIndex = Math.Clamp(index, 0, last);
        mapStepper.Show(mapIds.ElementAtOrDefault(currentMapIndex) ?? "", currentMapIndex > 0, currentMapIndex < last);
    }

    void SetTime(float seconds)
    {
        // From 1200 a step up gives 1230, which is cut back to 1200, and the flag for going up is
        // false.
        currentTime = Math.Clamp(seconds, minMatchTime, maxMatchTime);
        timeStepper.Show(Helper.FormatTimer((int)currentTime), currentTime > minMatchTime, currentTime < maxMatchTime);
    }
}
