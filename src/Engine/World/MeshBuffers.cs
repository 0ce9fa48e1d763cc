/*
 * Uploads a mesh's vertices and indices and records their layout in a vertex array. Attributes 0
 * to 4 read the vertices. Attributes 5 to 9 advance per instance and get no buffer here, so
 * whoever draws must point them at instance data.
 */
using Raylib_cs;

namespace Engine;

/// <summary>A mesh on the graphics card of one window.</summary>
sealed unsafe class MeshBuffers : IDisposable
{
    public const int Float = 0x1406, Byte = 0x1401;
    /// <summary>The first of the shader's attributes that belong to an instance, and how many there are.</summary>
    public const uint FirstOfInstance = 5, OfInstance = 5;

    public readonly WorldRenderer Owner;
    public readonly uint Array;
    readonly uint vertices, indices;

    public MeshBuffers(Mesh mesh, WorldRenderer owner)
    {
        Owner = owner;
        Array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(Array);
        fixed (Vertex* data = mesh.Vertices) vertices = Rlgl.LoadVertexBuffer(data, mesh.Vertices.Length * sizeof(Vertex), false);
        for (uint i = 0; i < 3; i++) Attribute(i, 3, Float, (int)i * 12);
        // Color lies at byte 36 and Traits at 40, behind three vectors of 12 bytes each.
        for (uint i = 3; i < 5; i++) Attribute(i, 4, Byte, 36 + (int)(i - 3) * 4);
        for (uint i = FirstOfInstance; i < FirstOfInstance + OfInstance; i++)
        {
            Rlgl.EnableVertexAttribute(i);
            Rlgl.SetVertexAttributeDivisor(i, 1);
        }
        // Loaded while the vertex array is bound, which thereby remembers the index buffer.
        fixed (ushort* data = mesh.Indices) indices = Rlgl.LoadVertexBufferElement(data, mesh.Indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(Array);
        Rlgl.UnloadVertexBuffer(vertices);
        Rlgl.UnloadVertexBuffer(indices);
    }

    static void Attribute(uint index, int size, int type, int offset)
    {
        // Bytes are normalised, so the shader reads 255 as 1.
        Rlgl.SetVertexAttribute(index, size, type, type == Byte, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
