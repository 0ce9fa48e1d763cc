/*
 * Plays the closing music unless the end is immediate, marks the game invalid, and waits for three
 * sync commands before it switches to GameEndedState. The winner and the immediate flag arrive as
 * state arguments, are kept in fields for Load, and are passed on unchanged.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Pve;
using Halden.Services.Audio;
using Halden.Shops.Offers;
using Quillfen.Stratum.Logging;

namespace Halden.Match.States;

/// <summary>The servers have ended the match. Before the results are shown, the player's state comes up to date.</summary>
public sealed class GameEndState : BaseState
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;

    PlayerId winner;
    bool immediate;

    public override void Enter(State? prevState, object[] args)
    {
        EngineConsole.Log("=== Game End ===");
        winner = (PlayerId)args[0];
        immediate = (bool)args[1];
        base.Enter(prevState, args);
    }

    protected override async Task Load(CancellationToken token)
    {
        if (!immediate) PlayEnd();
        gameController.SetGameInvalid(forceReset: false);
        // The commands are sent as the array is built, so they run side by side. If one fails, the
        // await below throws and the results state isn't entered from here.
        Task[] syncs =
        [
            commandServer.SendCommandWithTransaction<ForceSyncBankCommand>(token),
            commandServer.SendCommandWithTransaction<ForceSyncPveCommand>(token),
            commandServer.SendCommandWithTransaction<ForceSyncUserCommand>(token),
        ];
        EngineConsole.Log($"Wait a sync (required {syncs.Length})...");
        await Task.WhenAll(syncs);
        EngineConsole.Log("All syncs done!");
        Parent.SwitchState<GameEndedState>(winner, immediate);
    }

    void PlayEnd()
    {
        // A winner who is neither the player nor the enemy counts as a draw.
        var (song, sound) = winner == gameService.PlayerId ? ("victory", AudioConstant.battleVictoryKey)
            : winner == gameService.EnemyId ? ("defeat", AudioConstant.battleDefeatKey)
            : ("evening", AudioConstant.battleDrawKey);
        audioController.PlayMusic(AudioListEnum.EndBattle, song);
        audioController.PlaySound(sound);
    }
}
