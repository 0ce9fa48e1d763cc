using Halden.Shops.SlotMachine;
using Server.Content;
using Server.Host;

namespace Server.Slots;

/// <summary>All players may win it. As long as nobody spins, it stays as it began.</summary>
sealed class Jackpot(GameContent content)
{
    readonly long start = content.Section<long>("slots/jackpot/starts_at");

    [Answers]
    void Send(JackpotValueCommand _, Client client) => client.Send(new OnJackpotValueCommand { value = start });
}
