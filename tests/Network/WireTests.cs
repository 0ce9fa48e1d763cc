/*
 * Compares the records of the client with literal messages, so that a changed key, heading or enum
 * name fails a test. The tables commands and pushes supply pairs of record and text, and both go
 * through AssertSame, which checks the heading against the record's attribute and the body against
 * the written JSON. Read expands the shared pieces in a message before parsing it. Another test
 * uses reflection to demand a row for each marked command type, and a theory compares the enums'
 * data names in the order of their values.
 */
using System.Reflection;
using Halden.Data;
using Halden.Guilds;
using Halden.InGameEvents;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Shops.Offers;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Tests;

/// <summary>
/// The messages as the real servers speak them. Client and local server share their records, so a key with a new name
/// would still be understood between those two; here it is not.
/// </summary>
public sealed partial class WireTests
{
    /// <summary>
    /// Reading and writing share this one parser, so both directions are tested under the same
    /// settings.
    /// </summary>
    static readonly DataParser parser = new DataParser().Strict();

    /// <summary>
    /// Commands are only written, never read back, and go through SerializeToJObject, where the
    /// pushes go through SerializeNested.
    /// </summary>
    [Fact]
    public void Commands_are_written_as_the_servers_read_them() => Assert.All(commands, row => AssertSame(row.Message, row.Command, parser.SerializeToJObject));

    /// <summary>
    /// Compares JSON with JSON in both steps, so the records themselves need no equality of their
    /// own.
    /// </summary>
    [Fact]
    public void Pushes_are_read_as_the_servers_write_them()
    {
        // Proves that the sample record and the text mean the same, which the second step takes
        // for granted.
        Assert.All(pushes, row => AssertSame(row.Message, row.Command, parser.SerializeNested));
        // Reads the text into the row's own runtime type and writes it again. A key that reading
        // passes over is lost on the way: a "level" of 4 would come back as 0 or not at all, and
        // the comparison would fail.
        Assert.All(pushes, row => AssertSame(row.Message, (IData)parser.Parse(Read(row.Message), row.Command.GetType())!, parser.SerializeNested));
    }

    /// <summary>
    /// The table covers a payload that names a random card; this covers the key being present with
    /// null, which must parse and leave IsRandom false.
    /// </summary>
    [Fact]
    public void An_entity_of_no_random_card_may_say_so_by_null() =>
        Assert.False(parser.Parse<OnEntityCreatedCommand>("""{"payload": {"random": null}}""")!.IsRandom);

    /// <summary>
    /// Keeps the tables complete: a new type with CommandDataAttribute fails here until a row holds
    /// an instance of it.
    /// </summary>
    [Fact]
    public void Every_command_has_its_message_here()
    {
        // Rows without the attribute, such as the chat message data, are in this list too, but do
        // no harm, since it is only subtracted.
        var known = commands.Concat(pushes).Select(row => row.Command.GetType());
        // Looks only into the assembly that holds QvCommandServer; a command defined in another
        // one would not be demanded.
        var all = typeof(QvCommandServer).Assembly.GetTypes().Where(type => type.IsDefined(typeof(CommandDataAttribute)));
        // Except works on sets, so several rows may share one type.
        string missing = string.Join(", ", all.Except(known).Select(type => type.Name));
        // Comparing with the empty string lets the failure name all missing types at once.
        Assert.True(missing == "", $"Write the message of {missing} into WireTests.Commands.cs or WireTests.Pushes.cs, as the real servers know it");
    }

    /// <summary>In the order of their values. A member that has no name on the wire stands under its own.</summary>
    [Theory]
    [InlineData(typeof(CurrencyTypeEnum), "Unknown soft hard token pvp_shop_coin")]
    [InlineData(typeof(RewardTypeEnum),
        "Unknown currency cardexp chest card_unlock map_unlock biome_unlock chest_begin chest_end pvp_shop meta_unlock playerexp free random_cardexp rating")]
    [InlineData(typeof(RewardSourceEnum),
        "Custom unknown fort_defeat pve_ingame_time pve_match_win pve_unfog pvp_shop store chest match_reward_bonus")]
    [InlineData(typeof(ShopOneOfferData.OfferType), "base_pack special")]
    [InlineData(typeof(InGameEventTypeEnum), "Unknown pvp_shop top_league daily_deals")]
    [InlineData(typeof(InGameEventStateTypeEnum), "Unknown active on_cooldown")]
    [InlineData(typeof(MatchResultEnum), "win lose draw frozen")]
    [InlineData(typeof(GuildMemberTypeEnum), "None Member Owner")]
    [InlineData(typeof(GuildChatMessageTypeEnum),
        "Unknown text guild_create_match guild_rename guild_change_owner guild_new_user guild_remove_user")]
    public void Choices_have_the_names_that_the_servers_know(Type choice, string names) =>
        Assert.Equal(names, string.Join(' ', Enum.GetValues(choice).Cast<Enum>().Select(value => value.ToDataName())));

    /// <summary>
    /// The caller passes the way of writing, since commands and pushes are serialized by different
    /// methods.
    /// </summary>
    static void AssertSame(string message, IData command, Func<IData, JObject> write)
    {
        // For "xclient.pong {}" the part before the brace is trimmed to "xclient.pong". A message
        // that begins with its brace yields "", which fits a record without the attribute.
        Assert.Equal(message[..StartOfJson(message)].Trim(), HeadingOf(command));
        AssertSame(message, write(command));
    }

    /// <summary>
    /// DeepEquals ignores the order of keys in an object but not the order of items in a list, so a
    /// row may list its keys freely. On failure the message is shown with its marks unexpanded, the
    /// written JSON in full.
    /// </summary>
    static void AssertSame(string message, JObject written) =>
        Assert.True(JToken.DeepEquals(Read(message), written), $"{message}\nhas become\n{written}");

    /// <summary>
    /// The angle bracket counts too, because a whole body can be one mark, as in
    /// "xclient.event_change_status &lt;event&gt;". A message needs one of the two signs, even if
    /// only as {}: without it the index is -1 and the slices throw.
    /// </summary>
    static int StartOfJson(string message) => message.IndexOfAny(['{', '<']);

    /// <summary>
    /// The body must be a JSON object at its top, or the cast throws.
    /// </summary>
    static JObject Read(string message)
    {
        // The heading has to go first, as it is not JSON.
        string json = message[StartOfJson(message)..];
        // Replaces each occurrence, so <tower> may stand several times in one message. The pieces
        // are applied in turn, so a mark inside a piece is expanded only if its own entry comes
        // later.
        foreach (var (name, piece) in pieces) json = json.Replace(name, piece);
        return (JObject)DataParser.ParseJson(json);
    }

    /// <summary>
    /// A name that starts with "xserver." is preceded by the attribute's Back and a space, so rows
    /// for such commands must begin with that value; other names stand alone.
    /// </summary>
    static string HeadingOf(IData command) => command.GetType().GetCustomAttribute<CommandDataAttribute>() switch
    {
        null => "",
        var data when data.Name.StartsWith("xserver.") => $"{data.Back} {data.Name}",
        var data => data.Name,
    };
}
