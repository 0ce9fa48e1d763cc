using Quillfen.Stratum.Logging;

namespace Halden.App.States;

/// <summary>The idle menu, from which every match starts.</summary>
public sealed class MainMenuState : State
{
    public override Type[] Transitions => [typeof(RestartState)];

    public override void Enter(State? prevState, object[] args) => EngineConsole.Log("=== MAIN MENU STATE ===");
}
