/*
 * Plays a sound with the source's pan, at once or after a delay that runs beside the list, and
 * passes on a derived result.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Services.Audio;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>The next parts do not wait for the sound.</summary>
public sealed class PlaySoundAttackPart : Part
{
    [ZInject] readonly AudioController audioController = null!;

    [DataName("sound_name")] public string SoundName { get; init; } = "";
    /// <summary>In real seconds.</summary>
    [DataName("delay")] public float Delay { get; init; }

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        // Read before the delay, so a late sound keeps the pan from the moment the part ran.
        float pan = result.Source.GetPan();
        if (Delay > 0) Play(pan).Forget();
        else audioController.PlaySound(SoundName, pan);
        return result.Derive();
    }

    async Task Play(float pan)
    {
        await Wait.Seconds(Delay, Timing.Real);
        audioController.PlaySound(SoundName, pan);
    }
}
