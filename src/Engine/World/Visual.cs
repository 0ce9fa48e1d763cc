namespace Engine;

/// <summary>What a visual is made of, whatever its colours; another one shows it half built, frozen or as a ghost.</summary>
public readonly record struct Material(Matter Matter = Matter.Solid, float Alpha = 1, float Frost = 0, float Shine = 0);

/// <summary>A component that is seen in the world where its object stands.</summary>
public abstract class Visual : Component
{
    [ZInject] readonly World world = null!;

    /// <summary>Its own colours and states; the mesh is shared.</summary>
    public Appearance Look = Appearance.Plain;

    public virtual Material Material
    {
        get => new(Look.Matter, Look.Alpha, Look.Frost, Look.Shine);
        set => Look = Look with { Matter = value.Matter, Alpha = value.Alpha, Frost = value.Frost, Shine = value.Shine };
    }

    /// <summary>It hardly ever changes, as the ground and what grows on it. Weak machines then draw it less often.</summary>
    protected internal virtual bool IsStill => false;

    /// <summary>Adds the meshes of this frame; called once for each camera that sees the object.</summary>
    protected internal abstract void Draw(Joint root);

    /// <summary>
    /// To be called when a visual with <see cref="IsStill"/> has changed: all of those are drawn anew in the next
    /// frame, also while the clock stands.
    /// </summary>
    public void RedrawStill() => world.Stills++;

    private protected override void Switched(bool on)
    {
        if (on) world.Visuals.Add(this);
        else world.Visuals.Remove(this);
        if (IsStill) world.Stills++;
    }
}

/// <summary>Shows one mesh.</summary>
public sealed class Solid(Mesh mesh) : Visual
{
    public Mesh Mesh { get; set; } = mesh;

    protected internal override void Draw(Joint root) => root.Draw(Mesh);
}
