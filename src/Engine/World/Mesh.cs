using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

[StructLayout(LayoutKind.Sequential)]
record struct Vertex(Vector3 Position, Vector3 Normal, Vector3 Rim, uint Color, uint Traits);

/// <summary>One object that shows a mesh, as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Instance
{
    public Vector4 X, Y, Z, Tint, State;
}

/// <summary>Triangles, the outline's hull after the body. They reach the graphics card when they are drawn for the first time.</summary>
public sealed class Mesh
{
    internal readonly Vertex[] Vertices;
    internal readonly ushort[] Indices;
    internal readonly int Body;
    internal readonly List<Instance>[] Queue = [[], [], [], [], []];
    internal MeshBuffers? Buffers;

    internal Mesh(Vertex[] vertices, ushort[] indices, int body) => (Vertices, Indices, Body) = (vertices, indices, body);

    /// <summary>Without those of the outline.</summary>
    public int Triangles => Body / 3;
}
