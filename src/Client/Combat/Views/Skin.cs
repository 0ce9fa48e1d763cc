using System.Numerics;
using Engine;

namespace Halden.Combat.Views;

/// <summary>The parts of a view that the game recolours, swaps or turns.</summary>
public sealed class Skin
{
    public required SceneObject SceneObject { get; init; }
    /// <summary>The part of a tower that turns; without one it stands still.</summary>
    public SceneObject? TowerHead { get; init; }
    public Vector3 LookUpwards { get; init; } = Vector3.UnitY;
    /// <summary>Glows in the colour of the side that feeds the tower.</summary>
    public Visual? EnergyMesh { get; init; }
    /// <summary>Hidden while the tower is built. What is see-through throws none by itself.</summary>
    public SceneObject? Shadow { get; init; }
    /// <summary>Take the owner's colour.</summary>
    public List<SkinMesh> SkinMeshes { get; } = [];
    public List<SkinColorMesh> SkinColorMeshes { get; } = [];
    /// <summary>Rest while the view's animation is slow.</summary>
    public List<Particles> AnimationParticles { get; } = [];
    /// <summary>Take the owner's colour.</summary>
    public List<Particles> ColorParticles { get; } = [];
    public List<SkinPreviewObject> PreviewObjects { get; } = [];

    /// <summary>See-through while it is built; then it springs up.</summary>
    public void SetUnderConstruction(bool enable)
    {
        if (Shadow != null) Shadow.Active = !enable;
        foreach (var mesh in SkinMeshes)
            if ((enable ? mesh.BuildMaterial : mesh.BaseMaterial) is { } material) mesh.Renderer.Material = material;
    }

    public void EnableOutline(bool enable)
    {
        foreach (var mesh in SkinMeshes) mesh.Renderer.Look.Outline = enable ? 1 : 0;
    }
}

/// <param name="BuildMaterial">While it is under construction; none for what looks the same then.</param>
public sealed record SkinMesh(Visual Renderer, Material BaseMaterial, Material? BuildMaterial);

/// <summary>Has colours of its own for each side.</summary>
public sealed record SkinColorMesh(Visual Renderer, Vector3 NeutralColor, Vector3 PlayerColor, Vector3 EnemyColor);

/// <summary>Shown or hidden while a card is being placed.</summary>
public sealed record SkinPreviewObject(SceneObject? SceneObject, bool IsActive);
