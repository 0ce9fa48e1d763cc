using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

[StructLayout(LayoutKind.Sequential)]
record struct Vertex(Vector3 Position, Vector3 Normal, Vector3 Rim, uint Color, uint Traits);

/// <summary>Triangles, the outline's hull after the body. They reach the graphics card when they are drawn for the first time.</summary>
public sealed class Mesh : IDisposable
{
    internal readonly Vertex[] Vertices;
    internal readonly ushort[] Indices;
    internal readonly int Body;
    internal MeshBuffers? Buffers;

    internal Mesh(Vertex[] vertices, ushort[] indices, int body)
    {
        Vertices = vertices;
        Indices = indices;
        Body = body;
    }

    /// <summary>The same solids in other colours.</summary>
    public Mesh Repaint(Func<Vector4, Vector4> paint)
    {
        Vertex Repainted(Vertex corner) => corner with { Color = Shape.Pack(paint(Shape.Unpack(corner.Color))) };
        return new(Array.ConvertAll(Vertices, Repainted), Indices, Body);
    }

    /// <summary>Frees what it holds on the graphics card. Meshes that serve to the end need no call.</summary>
    public void Dispose()
    {
        Buffers?.Dispose();
        Buffers = null;
    }
}
