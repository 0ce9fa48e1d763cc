using Engine;
using Halden.Match.Starts;
using Halden.Services.Audio;
using Quillfen.Stratum.Logging;

namespace Halden.App.States;

/// <summary>The idle menu, from which every match starts.</summary>
public sealed class MainMenuState : State
{
    [ZInject] readonly AudioController audioController = null!;

    public override Type[] Transitions =>
        [typeof(RestartState), typeof(LoadGameState), typeof(FindMatchState), typeof(StartPracticeState), typeof(FindGuildMatchState)];

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== MAIN MENU STATE ===");
        audioController.PlayMusic(AudioListEnum.MainMenu);
    }
}
