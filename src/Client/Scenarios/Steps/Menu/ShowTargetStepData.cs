using Quillfen.Stratum.Data;

namespace Halden.Scenarios.Steps.Menu;

public class ShowTargetStepData : TutorialData.TutorialStepData
{
    public enum HighlightTypeEnum
    {
        [DataName("default")] Default,
        [DataName("circle")] Circle,
    }

    /// <summary>The <see cref="IUILocator"/> that knows the target; empty for a registered element.</summary>
    [DataName("root")] public string rootId = "";
    [DataName("target")] public string targetId = "";
    /// <summary>With a root, the part of the target; without, an element for the second arrow.</summary>
    [DataName("subtarget")] public string subTargetId = "";
    [DataName("highlight_type")] public HighlightTypeEnum highlight;
    /// <summary>The item that the root scrolls to.</summary>
    [DataName("auto_scroll")] public string autoScroll = "";
    [DataName("hide_sub_effect")] public bool hideSubEffect;
}

public sealed class SoftTargetStepData : ShowTargetStepData;

public sealed class ShowTargetCombatStepData : IData
{
    [DataName("item")] public string targetId = "";
    [DataName("highlight_type")] public ShowTargetStepData.HighlightTypeEnum highlight;
    [DataName("hide_subeffect")] public bool hideSubEffect;
}
