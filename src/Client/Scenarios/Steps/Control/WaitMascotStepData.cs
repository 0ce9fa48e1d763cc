using Quillfen.Stratum.Data;

namespace Halden.Scenarios.Steps.Control;

/// <summary>A bubble that the server waits for. It belongs to the format of scripts, but no step takes it.</summary>
public sealed class WaitMascotStepData : IData
{
    [DataName("l10n_key")] public string message = "";
    [DataName("pos")] public float? pos;
    [DataName("await_cb_key")] public long awaitCbKey;
    [DataName("show_timer")] public bool showTimer;
}
