/*
 * Fixes the rules of the identifiers for cards, entities and players: how they are read from text,
 * compared, hashed and counted.
 */
using Halden.Common;

namespace Tests;

public class IdentifierTests
{
    /// <summary>
    /// The second part is the level and a third is ignored. Without a separator the level is 0.
    /// </summary>
    [Theory]
    [InlineData("tower_a", "tower_a", 0)]
    [InlineData("tower_a|3", "tower_a", 3)]
    [InlineData("tower_a|2|9", "tower_a", 2)]
    [InlineData("|5", "", 5)]
    [InlineData(null, null, 0)]
    public void Card_text_may_carry_a_level(string? text, string? value, int level)
    {
        var id = new CardId(text);
        Assert.Equal((value, level), (id.Value, id.Level));
    }

    /// <summary>
    /// An empty level fails, but a name given with its own level is not split. Order is ordinal, so
    /// B comes before a, and null comes before empty.
    /// </summary>
    [Fact]
    public void Cards_are_the_same_by_name_alone()
    {
        Assert.Throws<FormatException>(() => new CardId("tower_a|"));
        Assert.Equal("a|b", new CardId("a|b", 4).Value);
        Assert.Single(new HashSet<CardId> { new("x", 1), new("x", 5) });
        Assert.True(new CardId("B").CompareTo("a") < 0);
        Assert.True(default(CardId).CompareTo(new CardId("")) < 0);
    }

    [Fact]
    public void Entity_numbers_wrap_around()
    {
        var id = new EntityId(uint.MaxValue);
        Assert.Equal("4294967295", id.ToString());
        id++;
        Assert.Equal(new EntityId(0), id);
        id--;
        Assert.Equal(uint.MaxValue, id.Value);
    }

    [Fact]
    public void Players_compare_by_number()
    {
        Assert.True(new PlayerId(1).Equals(1L));
        Assert.False(new PlayerId(1).Equals((object)1L));
        // 4294967297 is 2^32 + 1, so its two halves are both 1 and cancel out in the hash.
        Assert.Equal(0, new PlayerId(4294967297).GetHashCode());
    }
}
