/*
 * Wraps one lesson's record and hands out that same instance.
 */
namespace Halden.Scenarios;

public sealed class TutorialModel(TutorialData data)
{
    public string TutorialId => data.tutorialId;
    public TutorialData GetData() => data;
}
