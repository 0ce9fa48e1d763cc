using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Halden.Art;
using Halden.Combat.Entities;
using Halden.Combat.Registry;

namespace Halden.Combat.Views;

/// <summary>
/// Pawns walk through each other, so a crowd would look like one. This draws them apart, and out of the towers, as if by
/// springs. Only their figures move: the fight knows nothing of it.
/// </summary>
public sealed class CrowdSpacing(EntityService entityService, Clock clock) : ILateTickable
{
    /// <summary>In map cells: the room that a pawn wants around it, and how far it goes from its place for that.</summary>
    const float pawnRadius = .4f, furthest = 1.2f;
    /// <summary>Parts of an overlap, and of the way back, that are made up in a second.</summary>
    const float push = 12, pull = 1.5f;
    /// <summary>With longer steps the springs would overshoot.</summary>
    const float longestStep = 1 / 30f;
    /// <summary>The camera sees depth shortened, so rows need more room than columns.</summary>
    static readonly Vector3 asSeen = new(1, 0, .8f);

    readonly List<Body> bodies = [];

    public void LateTick()
    {
        for (float left = Math.Min(clock.Delta, 4 * longestStep); left > 0; left -= longestStep) Step(Math.Min(left, longestStep));
    }

    void Step(float seconds)
    {
        bodies.Clear();
        foreach (var entity in entityService.Living)
        {
            if (!entity.IsValid || entity.GetTransform()?.Get<EntityBehaviour>() is not { IsHidden: false } view) continue;
            var place = view.Object.Pose.Position;
            bool isPawn = entity is IPawn;
            float radius = isPawn ? pawnRadius : entity.Size / 2f - .2f;
            bodies.Add(new(view, place + view.Aside, radius, isPawn, Flies: place.Y > Heights.Flying / 2));
        }
        for (int i = 0; i < bodies.Count; i++)
        {
            if (!bodies[i].IsPawn) continue;
            var view = bodies[i].View;
            var aside = view.Aside + (push * Overlap(i) - pull * view.Aside) * seconds;
            view.StepAside(aside * Math.Min(1, furthest / aside.Length()));
        }
    }

    /// <summary>The way that would take a body out of all that it touches.</summary>
    Vector3 Overlap(int index)
    {
        const float goldenAngle = 2.4f;
        var all = CollectionsMarshal.AsSpan(bodies);
        var body = all[index];
        // Bodies on one point or in one line would find no way past each other, so each leans to a side of its own.
        var (sin, cos) = MathF.SinCos(body.View.EntityId.Value % 1000 * goldenAngle);
        var lean = new Vector3(cos, 0, sin) * .05f;
        var way = Vector3.Zero;
        for (int i = 0; i < all.Length; i++)
        {
            if (i == index || all[i].Flies != body.Flies) continue;
            var apart = (body.Place - all[i].Place) * asSeen;
            float depth = body.Radius + all[i].Radius - apart.Length();
            if (depth > 0) way += (apart + lean) * depth / Math.Max((apart + lean).Length(), .01f);
        }
        return way;
    }

    readonly record struct Body(EntityBehaviour View, Vector3 Place, float Radius, bool IsPawn, bool Flies);
}
