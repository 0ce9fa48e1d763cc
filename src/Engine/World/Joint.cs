using System.Numerics;

namespace Engine;

/// <summary>A place at which meshes are drawn and on which further places hang. Angles are degrees.</summary>
public readonly record struct Joint(MeshList List, Matrix4x4 Place, Appearance Look)
{
    public Joint At(float x = 0, float y = 0, float z = 0, float yaw = 0, float pitch = 0, float roll = 0, float scale = 1) =>
        this with { Place = Shape.Place(x, y, z, yaw, pitch, roll, scale) * Place };

    public Joint Stretch(float x, float y, float z) => this with { Place = Matrix4x4.CreateScale(x, y, z) * Place };

    public Joint Draw(Mesh mesh)
    {
        List.Add(mesh, Place, Look);
        return this;
    }
}
