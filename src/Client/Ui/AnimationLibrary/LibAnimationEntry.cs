using Engine;
using Quillfen.Stratum.Logging;

namespace Halden.Ui.AnimationLibrary;

/// <summary>A record made ready to play. There is a class for each kind.</summary>
public abstract class LibAnimationEntry(LibAnimationData data)
{
    public string name = data.name;
    public CustomAnimationType customAnimationType = data.customAnimationType;
    public float duration = data.duration, delay = data.delay;
    public Func<float, float> curve = Ease.Curve([.. data.curve.Select(key => (key.time, key.value))]);
    public string[] overrideDuration = data.strArray.Split(';');
    public LibAnimationData savedData = data;

    /// <summary>None, after a warning, when the target lacks what is animated.</summary>
    /// <param name="customDuration">0 for the entry's own.</param>
    public abstract Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput);

    public virtual LibAnimationEntry Copy()
    {
        var copy = (LibAnimationEntry)Activator.CreateInstance(GetType(), savedData)!;
        FillBaseParams(copy);
        return copy;
    }

    public void FillBaseParams(LibAnimationEntry entry)
    {
        entry.name = name;
        entry.customAnimationType = customAnimationType;
        entry.duration = duration;
        entry.delay = delay;
        entry.curve = curve;
        entry.overrideDuration = overrideDuration;
        entry.savedData = savedData;
    }

    protected float Seconds(float customDuration) => customDuration != 0 ? customDuration : duration;

    /// <summary>A sequence that begins with the entry's delay.</summary>
    protected Sequence AfterDelay(Component target) => new Sequence(target.Object).Pause(delay);

    protected static T? Find<T>(Component target, string warning) where T : Component
    {
        var found = target.Object.Get<T>();
        if (found == null) EngineConsole.LogWarning(warning);
        return found;
    }
}
