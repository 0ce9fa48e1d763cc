using Engine;
using Halden.App.States;
using Halden.Data;
using Halden.Guilds.Commands;
using Halden.Net;

namespace Halden.Guilds;

public sealed partial class GuildController
{
    /// <summary>In place of the key of an invitation that is gone.</summary>
    public const string NoMatch = "no_match";
    const double joinPatience = 30;

    [ZInject] readonly GlobalStateController stateController = null!;

    /// <summary>Of the open invitations, by the ids of their messages; the oldest first.</summary>
    readonly OrderedDictionary<long, string> matchKeys = [];
    /// <summary>The invitation for whose battle the player waits: his own, or one that he has accepted.</summary>
    (long MessageId, string Key)? awaited;
    CancellationTokenSource? joining;

    public bool HasInvitation => matchKeys.Count > 0;

    public string GetMatchKey(long messageId) => matchKeys.GetValueOrDefault(messageId, NoMatch);

    /// <summary>Whether the server has posted the invitation.</summary>
    public Task<bool> CreateMatch(CancellationToken token) => requests.Commit(new GuildCreateMatchCommand(), "Error! What to do?", token);

    public void CancelMatch() => commandServer.SendCommandAndForget<GuildCancelMatchCommand>();

    /// <summary>Waits for an opponent at the player's own invitation, unless he has set out for another match meanwhile.</summary>
    /// <remarks>The console begins to wait before it invites.</remarks>
    public void AwaitOpponent(long messageId)
    {
        if (stateController.IsInMainMenu) StartWaiting(messageId);
        else if (stateController.IsFindingGuildMatch && awaited == null) awaited = (messageId, GetMatchKey(messageId));
        else CancelMatch();
    }

    /// <summary>Accepts the oldest invitation, if there is one.</summary>
    public void JoinMatch()
    {
        if (HasInvitation) JoinMatch(matchKeys.GetAt(0).Key);
    }

    /// <summary>False, after a hint, while the player waits for another battle.</summary>
    public bool JoinMatch(long messageId)
    {
        if (!stateController.IsInMainMenu)
        {
            hintPresenter.Say("guild_battle_busy", HintTypeEnum.Neutral);
            return false;
        }
        StartWaiting(messageId);
        commandServer.SendCommandAndForget(new GuildJoinMatchCommand { matchKey = GetMatchKey(messageId) });
        joining = new();
        GiveUpLater(joining.Token).Forget();
        return true;
    }

    void StartWaiting(long messageId)
    {
        awaited = (messageId, GetMatchKey(messageId));
        stateController.StartGuildMatch();
    }

    /// <summary>Whatever ends the wait, the invitation is spent.</summary>
    void StopWaiting()
    {
        if (awaited is { } invitation) RemoveInvitation(invitation.MessageId);
        awaited = null;
        joining?.Cancel();
        joining = null;
    }

    async Task GiveUpLater(CancellationToken token)
    {
        await Wait.Seconds(joinPatience, Timing.Unscaled, token);
        GiveUp();
    }

    void GiveUp()
    {
        bool wasJoining = joining != null;
        StopWaiting();
        stateController.BackToMainMenu();
        if (wasJoining) hintPresenter.Say("guild_battle_gone", HintTypeEnum.Neutral);
    }

    void OnOpponentFound() => StopWaiting();

    /// <summary>The console waits before there is an invitation. If it is refused, nothing else would end the wait.</summary>
    void OnRefusal(OnErrorMessageCommand error)
    {
        if (error.Refuses(typeof(GuildCreateMatchCommand)) && stateController.IsFindingGuildMatch && awaited == null) GiveUp();
    }

    void OnGuildMatchCanceledCommand(OnGuildMatchCanceledCommand push)
    {
        if (push.matchKey == awaited?.Key) GiveUp();
        else RemoveInvitation(push.chatMsgId);
    }

    void RemoveInvitation(long messageId)
    {
        matchKeys.Remove(messageId);
        guildService.RemoveMsg(messageId);
    }
}
