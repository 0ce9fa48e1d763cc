using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Draws the world on the graphics card, one call for all objects of a mesh.
/// First the shadows go into a mask of half the size, then the matters follow in order.
/// </summary>
sealed unsafe class WorldRenderer : IDisposable
{
    const int maskSlot = 7; // Skia leaves samplers of its own on the first slots.

    readonly Shader shader = Raylib.LoadShaderFromMemory(Shaders.Vertex, Shaders.Fragment);
    readonly int view, sun, light, ambient, time, pass, line, size, mask;
    readonly uint[] buffers = new uint[3];
    readonly MeshList list = new();
    RenderTarget? window;
    Instance[] upload = new Instance[4096];
    int turn;

    public WorldRenderer()
    {
        int Find(string name) => Raylib.GetShaderLocation(shader, name);
        (view, sun, light, ambient, time) = (Find("view"), Find("sun"), Find("light"), Find("ambient"), Find("time"));
        (pass, line, size, mask) = (Find("pass"), Find("line"), Find("size"), Find("mask"));
        LoadBuffers();
    }

    /// <summary>Every camera's picture; each texture that got a new one is handed on.</summary>
    public void Draw(World world, double seconds, int width, int height, Action<RenderTexture> drawn)
    {
        foreach (var camera in world.Cameras)
        {
            world.Collect(camera, list);
            Draw(world, camera.Target?.Prepare() ?? Window(width, height), seconds);
            if (camera.Target != null) drawn(camera.Target);
        }
    }

    public void Dispose()
    {
        window?.Dispose();
        Raylib.UnloadShader(shader);
        foreach (uint buffer in buffers) Rlgl.UnloadVertexBuffer(buffer);
    }

    RenderTarget Window(int width, int height)
    {
        if (window?.Width == width && window.Height == height) return window;
        window?.Dispose();
        return window = new(width, height, isWindow: true);
    }

    void Draw(World world, RenderTarget target, double seconds)
    {
        Upload();
        Reset();
        Rlgl.EnableShader(shader.Id);
        var camera = list.Camera;
        Rlgl.SetUniformMatrix(view, Matrix4x4.Transpose(camera.Matrix)); // Raylib's matrices are for column vectors.
        Set(sun, world.Sun);
        Set(light, world.Light);
        Set(ambient, world.Ambient);
        Set(time, (float)(seconds % 3600));
        float width = target.Height * camera.PartOf(world.Outline);
        Set(line, camera.IsOrthographic && width > 0 ? Math.Clamp(width, 1, 6) : width);
        Vector2 pixels = new(target.Width, target.Height);
        Rlgl.SetUniform(size, &pixels, (int)ShaderUniformDataType.Vec2, 1);
        DrawShadows(world, target);
        DrawMatters(world, target);
        Rlgl.EnableDepthMask();
        Rlgl.DisableTexture();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableFramebuffer();
    }

    void DrawShadows(World world, RenderTarget target)
    {
        Set(pass, 1f);
        Begin(target.MaskFrame, target.Width / 2, target.Height / 2, Vector4.Zero);
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        int first = 0;
        for (int matter = 0; matter <= (int)Matter.Solid; matter++)
            foreach (var mesh in list.Used[matter])
            {
                if (world.HasShadows && matter == (int)Matter.Solid) Show(mesh, first, mesh.Queue[matter].Count, Part.Shadow);
                first += mesh.Queue[matter].Count;
            }
    }

    void DrawMatters(World world, RenderTarget target)
    {
        Set(pass, 0f);
        Rlgl.ActiveTextureSlot(maskSlot);
        Rlgl.EnableTexture(target.Mask);
        int slot = maskSlot;
        Rlgl.SetUniform(mask, &slot, (int)ShaderUniformDataType.Int, 1);
        Begin(target.Frame, target.Width, target.Height, list.Camera.Background);
        Rlgl.EnableDepthTest();
        int first = 0;
        for (var matter = Matter.Ground; matter <= Matter.Glow; matter++)
        {
            if (matter == Matter.Ghost && list.Used[(int)matter].Count > 0)
            {
                // Depth first, so that only the nearest surface of a see-through object shows.
                Rlgl.ColorMask(false, false, false, false);
                Show(matter, first, Part.Body);
                Rlgl.ColorMask(true, true, true, true);
            }
            if (matter is Matter.Ground or Matter.Solid) Rlgl.DisableColorBlend(); else Rlgl.EnableColorBlend();
            if (matter is Matter.Decal or Matter.Glow) Rlgl.DisableDepthMask(); else Rlgl.EnableDepthMask();
            Set(pass, matter == Matter.Ghost ? 2 : 0);
            first = Show(matter, first, matter == Matter.Ghost || world.Outline == 0 ? Part.Body : Part.All);
        }
    }

    void LoadBuffers()
    {
        for (int i = 0; i < buffers.Length; i++) buffers[i] = Rlgl.LoadVertexBuffer(null, upload.Length * sizeof(Instance), true);
    }

    void Upload()
    {
        if (list.Count > upload.Length)
        {
            upload = new Instance[list.Count * 2];
            foreach (uint buffer in buffers) Rlgl.UnloadVertexBuffer(buffer);
            LoadBuffers();
        }
        int count = 0;
        for (int matter = 0; matter < list.Used.Length; matter++)
            foreach (var mesh in list.Used[matter])
            {
                var queue = CollectionsMarshal.AsSpan(mesh.Queue[matter]);
                queue.CopyTo(upload.AsSpan(count));
                count += queue.Length;
            }
        turn = (turn + 1) % buffers.Length; // The card may still read the last two.
        fixed (Instance* data = upload) Rlgl.UpdateVertexBuffer(buffers[turn], data, count * sizeof(Instance), 0);
    }

    /// <summary>Skia changes the state of OpenGL, and Rlgl believes what it set last: set everything, blending by way of another mode.</summary>
    static void Reset()
    {
        Gl.Disable(Gl.StencilTest); // Stays on after a hard clip.
        Rlgl.DisableScissorTest();
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Additive);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    static void Begin(uint frame, int width, int height, Vector4 clear)
    {
        Rlgl.EnableFramebuffer(frame);
        Rlgl.Viewport(0, 0, width, height);
        clear *= 255;
        Rlgl.ClearColor((byte)clear.X, (byte)clear.Y, (byte)clear.Z, (byte)clear.W);
        Rlgl.ClearScreenBuffers();
    }

    enum Part { Body, All, Shadow }

    /// <summary>Draws all of one matter, whose first object has this number; returns the number after its last.</summary>
    int Show(Matter matter, int first, Part part)
    {
        foreach (var mesh in list.Used[(int)matter])
        {
            int count = mesh.Queue[(int)matter].Count;
            Show(mesh, first, count, part);
            first += count;
        }
        return first;
    }

    void Show(Mesh mesh, int first, int instances, Part part)
    {
        if (mesh.Buffers?.Owner != this) mesh.Buffers = new(mesh, this);
        int total = mesh.Indices.Length;
        // The hull has the same shape as the body with fewer corners, so it throws the shadow.
        int start = part == Part.Shadow && total > mesh.Body ? mesh.Body : 0, indices = (part == Part.Body ? mesh.Body : total) - start;
        Rlgl.EnableVertexArray(mesh.Buffers.Array);
        Rlgl.EnableVertexBuffer(buffers[turn]);
        for (int i = 0; i < MeshBuffers.OfInstance; i++)
            Rlgl.SetVertexAttribute(MeshBuffers.FirstOfInstance + (uint)i, 4, MeshBuffers.Float, false, sizeof(Instance), first * sizeof(Instance) + i * 16);
        Rlgl.DrawVertexArrayElementsInstanced(start, indices, null, instances);
    }

    static void Set(int location, float value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Float, 1);
    static void Set(int location, Vector3 value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Vec3, 1);
}
