using Halden.Common;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Missions;

/// <summary>Who has played a real match is not sent back to the first lessons, which would wait for prizes that he never got.</summary>
sealed class Veterans(PlayerStore players, FlagStore flags, GameContent content)
{
    readonly string[] lessons = content.Section<string[]>("newcomer_lessons");

    [AtLogin(Stage.Settle)]
    void Excuse(Client client)
    {
        if (!players.Get(client.Player).HasPlayed) return;
        foreach (string lesson in lessons) flags.Set(client.Player, Constants.tutorialFlagSection, lesson, true);
    }
}
