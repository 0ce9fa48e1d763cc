/*
 * Checks three rules of survival mode by direct calls: how regions are numbered by their
 * requirements, which slots camps get on the pause screen, and where a damage warning points.
 * Number builds region data from a short text through Requiring, so a case states its whole chain
 * in one string.
 */
using System.Numerics;
using Halden.Data;
using Halden.Pve;
using Halden.Pve.Hud;
using Halden.Pve.Pause;

namespace Tests;

public class SurvivalRulesTests
{
    /// <param name="chain">Regions in the order of the file; "b&lt;a" is b, which requires a.</param>
    static RegionNumbers Number(string chain) =>
        new(chain.Split(' ').Select(link => link.Split('<')).ToDictionary(link => link[0], link => (PveRegionData?)Requiring(link[1..])));

    static PveRegionData Requiring(string[] regions)
    {
        const RequirementData.RequirementTypeEnum completed = RequirementData.RequirementTypeEnum.IsRegionCompleted;
        return new() { requirements = [.. regions.Select(id => new RequirementData { type = completed, item = id })] };
    }

    /// <summary>
    /// The number is the depth in the chain, not the place in the file: in "c&lt;b b&lt;a a" region
    /// a stands last and still gets 1.
    /// </summary>
    [Theory, InlineData("a b<a c<b"), InlineData("c<b b<a a"), InlineData("b<a c<b a")]
    public void Regions_are_numbered_along_their_conditions(string chain) =>
        Assert.Equal([1, 2, 3], "abc".Select(id => Number(chain)[$"{id}"]));

    [Fact]
    public void A_broken_chain_is_reported_and_a_circle_refused()
    {
        using var game = new HeadlessGame();
        game.ExpectErrors("Required region not found x");
        Assert.Equal(-1, Number("a b<x")["b"]);
        // The numbering throws this as an ordinary exception; a real stack overflow would end the
        // test process and could not be asserted.
        Assert.StartsWith("Failed to find", Assert.Throws<StackOverflowException>(() => Number("a<b b<a")).Message);
    }

    /// <summary>
    /// 10, 14 and 22 each leave 2 when divided by 4, so the first takes 2, the second 3, and the
    /// third wraps round to 0.
    /// </summary>
    [Fact]
    public void Camps_that_want_one_slot_take_the_next_free_ones() =>
        Assert.Equal([2, 3, 0], GamePausePresenter.AssignSlots([10, 14, 22], maxCamps: 4).Values);

    [Theory]
    [InlineData(-1, 2, 0), InlineData(.5, 2, 1), InlineData(2, 1, 3), InlineData(2, .33, 4), InlineData(2, -1, 6)]
    [InlineData(0, -1, 7), InlineData(-1, 0, 9), InlineData(-1, .66, 11), InlineData(1, 0, -1)]
    public void Warnings_point_to_where_the_damage_is(float x, float y, int direction) =>
        Assert.Equal(direction, DamageNotificationsView.GetDirection(new Vector2(x, y)));
}
