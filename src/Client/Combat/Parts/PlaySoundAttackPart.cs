using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

public sealed class PlaySoundAttackPart : Part
{
    [DataName("sound_name")] public string SoundName { get; init; } = "";
    [DataName("delay")] public float Delay { get; init; }
}
