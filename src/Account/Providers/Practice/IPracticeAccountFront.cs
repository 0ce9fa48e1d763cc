namespace Quillfen.Kinlay.Providers.Practice;

public enum KeyVerdict
{
    Accepted,
    Wrong,
    Unreachable,
}

/// <summary>The window in which a player makes a practice account, or gives the key of one.</summary>
public interface IPracticeAccountFront
{
    /// <summary>True once a key was accepted; false when the player has left, or the token has closed the window.</summary>
    /// <param name="makeKey">
    /// Makes a new account; gives null when the account service cannot be reached. Without this function no new account
    /// is offered: the player is told that his sign-in was lost, and can play on as a guest.
    /// </param>
    Task<bool> Ask(Func<Task<string?>>? makeKey, Func<string, Task<KeyVerdict>> tryKey, CancellationToken token = default);
}
