/*
 * Draws what each camera sees in two rounds, first what keeps still and then what moves, into a
 * texture or the window's buffer. Each round runs Collect, Begin and DrawAll in this order,
 * because the list is shared: Collect refills it, Begin uploads it and sets the uniforms, and
 * DrawAll reads its groups. On an emulated graphics card the still round of the window comes from
 * a backdrop that is renewed now and then. Quality decides about samples, outlines and shadows.
 * The calls need the OpenGL context that the shader was loaded in.
 */
using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Draws the world on the graphics card, one call for all objects of a mesh.
/// The ground comes first, then the shadows on it, then everything else.
/// </summary>
sealed unsafe class WorldRenderer : IDisposable
{
    readonly Shader shader = Raylib.LoadShaderFromMemory(Shaders.Vertex, Shaders.Fragment);
    readonly int view, sun, light, ambient, time, pass, line, size;
    /// <summary>
    /// Used in turn for the instances of a round; 0 until the first upload.
    /// </summary>
    readonly uint[] buffers = new uint[3];
    readonly MeshList list = new();
    readonly bool isEmulated = Gl.IsEmulated;
    RenderTarget? window;
    Backdrop? backdrop;
    /// <summary>
    /// The buffer that holds the current round, and how many instances each buffer has room for.
    /// </summary>
    int turn, room;

    public Quality Quality { get; } = new();

    public WorldRenderer()
    {
        // The names must be those of the uniforms in Shaders.Vertex.
        int Find(string name) => Raylib.GetShaderLocation(shader, name);
        view = Find("view");
        sun = Find("sun");
        light = Find("light");
        ambient = Find("ambient");
        time = Find("time");
        pass = Find("pass");
        line = Find("line");
        size = Find("size");
    }

    /// <summary>Every camera's picture; each texture that got a new one is handed on.</summary>
    public void Draw(World world, double seconds, int width, int height, Action<RenderTexture> drawn)
    {
        foreach (var camera in world.Cameras)
        {
            var target = camera.Target?.Prepare(Quality.Samples) ?? Window(width, height);
            // Repeated for each camera, since the callback at the end of a round may have let
            // others change the state.
            Reset();
            // The still round comes first because it clears the target or copies over it. There is
            // one backdrop, so it serves the window and not the textures.
            if (isEmulated && camera.Target == null) CopyStill(world, camera, target, seconds);
            else DrawStill(world, camera, target, seconds);
            world.Collect(camera, list, still: false);
            Begin(world, target, seconds);
            DrawAll(world, isStill: false);
            camera.Depth?.CopyFrom(target);
            target.Finish();
            if (camera.Target != null) drawn(camera.Target);
        }
        // Glow leaves depth writing off, which would also keep a later clear from touching the
        // depth.
        Rlgl.EnableDepthMask();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Frees the buffers that only a world in the window needs.</summary>
    public void ReleaseWindow()
    {
        // Setting both to null lets the next Draw build them anew and makes a second call
        // harmless.
        window?.Dispose();
        backdrop?.Dispose();
        window = null;
        backdrop = null;
    }

    public void Dispose()
    {
        ReleaseWindow();
        Raylib.UnloadShader(shader);
        foreach (uint buffer in buffers) Rlgl.UnloadVertexBuffer(buffer);
    }

    RenderTarget Window(int width, int height)
    {
        // Kept until the size or the number of samples changes. A missing window fails the first
        // comparison, so the others never meet null.
        if (window?.Width == width && window.Height == height && window.Samples == Quality.Samples) return window;
        window?.Dispose();
        window = new(width, height, Quality.Samples, isWindow: true);
        return window;
    }

    /// <summary>What keeps still is drawn ten times a second; in between a copy of it serves.</summary>
    void CopyStill(World world, Camera camera, RenderTarget target, double seconds)
    {
        const double rest = .1;
        // Gathers what the still picture depends on, apart from time. A moving camera changes its
        // matrix and so forces a new picture each frame.
        var state = new Backdrop.State(
            camera.Matrix, world.Sun, world.Light, world.Ambient, HasOutlines(world, camera), HasShadows(world), world.Stills,
            target.Width, target.Height, target.Samples, Quality.StillSamples);
        // Also redraws when the clock has gone back. A picture made at 5.0 s serves until 5.1 s if
        // the state stays equal.
        if (backdrop?.Shown != state || seconds < backdrop.Seconds || seconds > backdrop.Seconds + rest)
        {
            if (backdrop?.Shown.Fits(state) != true)
            {
                backdrop?.Dispose();
                backdrop = new(state);
            }
            backdrop.Shown = state;
            backdrop.Seconds = seconds;
            DrawStill(world, camera, backdrop.Target, seconds);
            backdrop.Finish();
        }
        backdrop.CopyTo(target);
    }

    void DrawStill(World world, Camera camera, RenderTarget target, double seconds)
    {
        // Begin has to precede the clear: it binds the target and turns depth writing on, without
        // which OpenGL leaves the depth as it was.
        world.Collect(camera, list, still: true);
        Begin(world, target, seconds);
        var clear = camera.Background * 255;
        Rlgl.ClearColor((byte)clear.X, (byte)clear.Y, (byte)clear.Z, (byte)clear.W);
        Gl.Clear();
        DrawAll(world, isStill: true);
    }

    bool HasOutlines(World world, Camera camera) => world.Outline > 0 && camera.HasOutlines && Quality.HasOutlines;
    bool HasShadows(World world) => world.HasShadows && Quality.HasShadows;

    void Begin(World world, RenderTarget target, double seconds)
    {
        Upload();
        Rlgl.EnableFramebuffer(target.Frame);
        Rlgl.Viewport(0, 0, target.Width, target.Height);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableShader(shader.Id);
        var camera = list.Camera;
        Rlgl.SetUniformMatrix(view, Matrix4x4.Transpose(camera.Matrix)); // Raylib's matrices are for column vectors.
        Set(sun, world.Sun);
        Set(light, world.Light);
        Set(ambient, world.Ambient);
        // A float gets coarser as it grows, so the seconds start again each hour to keep the sway
        // smooth.
        Set(time, (float)(seconds % 3600));
        float width = target.Height * camera.PartOf(world.Outline * camera.OutlineScale);
        // In perspective the shader's line shrinks with distance by itself. An orthographic view
        // has no such shrinking, so the width is held between 1 and 6 pixels: .4 becomes 1.
        Set(line, camera.IsOrthographic ? Math.Clamp(width, 1, 6) : width);
        Vector2 pixels = new(target.Width, target.Height);
        Rlgl.SetUniform(size, &pixels, (int)ShaderUniformDataType.Vec2, 1);
    }

    /// <summary>
    /// The order of the Matter values is the order of drawing. Shadows follow the ground even if
    /// this round has none, so that moving things darken the ground of the still round.
    /// </summary>
    void DrawAll(World world, bool isStill)
    {
        bool hasOutlines = HasOutlines(world, list.Camera);
        for (var matter = Matter.Ground; matter <= Matter.Glow; matter++)
        {
            if (isStill && matter == Matter.Solid) Gl.BeginMark(); // Shadows that come later fall behind it.
            Draw(matter, hasOutlines);
            if (matter == Matter.Ground && HasShadows(world)) DrawShadows();
        }
        Gl.Cover();
    }

    /// <summary>
    /// Sets pass, blending and depth writing anew for its group, so it does not depend on what the
    /// group before left behind. Decals and glow are tested against depth but do not write it.
    /// </summary>
    void Draw(Matter matter, bool hasOutlines)
    {
        if (list.Matters[(int)matter].Count == 0) return;
        Set(pass, matter == Matter.Ghost ? 2 : 0);
        if (matter == Matter.Ghost)
        {
            // Depth first, so that only the nearest surface of a see-through object shows.
            Rlgl.ColorMask(false, false, false, false);
            Show(matter, Part.Body);
            Rlgl.ColorMask(true, true, true, true);
        }
        if (matter is Matter.Ground or Matter.Solid) Rlgl.DisableColorBlend(); else Rlgl.EnableColorBlend();
        if (matter is Matter.Decal or Matter.Glow) Rlgl.DisableDepthMask(); else Rlgl.EnableDepthMask();
        Show(matter, matter == Matter.Ghost || !hasOutlines ? Part.Body : Part.All);
    }

    /// <summary>All solids, flattened along the sun's rays, darken the ground once.</summary>
    void DrawShadows()
    {
        Set(pass, 1f);
        // The flattened solids lie at height 0, where they would fight with the ground for depth.
        // Without the test OpenGL writes no depth either, so it must be back on before the solids.
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        Gl.BeginShade();
        Show(Matter.Solid, Part.Shadow);
        Gl.Cover();
        Rlgl.EnableDepthTest();
    }

    void Upload()
    {
        // All three buffers are replaced together when the list's array has another length;
        // otherwise only the instances in use are copied.
        if (list.Packed.Length != room)
        {
            room = list.Packed.Length;
            for (int i = 0; i < buffers.Length; i++)
            {
                if (buffers[i] != 0) Rlgl.UnloadVertexBuffer(buffers[i]);
                buffers[i] = Rlgl.LoadVertexBuffer(null, room * sizeof(Instance), true);
            }
        }
        turn = (turn + 1) % buffers.Length; // The graphics card may still read the last two buffers.
        fixed (Instance* data = list.Packed) Rlgl.UpdateVertexBuffer(buffers[turn], data, list.Count * sizeof(Instance), 0);
    }

    /// <summary>Skia changes the state of OpenGL, and Rlgl believes what it set last: set everything, blending by way of another mode.</summary>
    static void Reset()
    {
        Rlgl.DisableScissorTest();
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Additive);
        // Matches the shader, whose colours are already multiplied by alpha.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Gl.Cover(); // Skia leaves the stencil test on after a hard clip.
    }

    enum Part { Body, All, Shadow }

    void Show(Matter matter, Part part)
    {
        // Instances lie packed in the order of this loop: if the group starts at 10 and its meshes
        // have 3 and 5, they begin at 10 and 13.
        int next = list.First[(int)matter];
        foreach (var (mesh, instances) in list.Matters[(int)matter])
        {
            Show(mesh, next, instances.Count, part);
            next += instances.Count;
        }
    }

    void Show(Mesh mesh, int first, int instances, Part part)
    {
        // Made at the first drawing, and again if the mesh last belonged to another renderer.
        if (mesh.Buffers?.Owner != this) mesh.Buffers = new(mesh, this);
        // With 60 indices, 36 of them the body's, Body draws 0 to 35, All draws 0 to 59 and Shadow
        // the 24 from 36 on. A mesh without a hull throws its shadow with the body.
        int total = mesh.Indices.Length;
        // The hull has the same shape as the body with fewer corners, so it throws the shadow.
        int start = part == Part.Shadow && total > mesh.Body ? mesh.Body : 0, indices = (part == Part.Body ? mesh.Body : total) - start;
        Rlgl.EnableVertexArray(mesh.Buffers.Array);
        Rlgl.EnableVertexBuffer(buffers[turn]);
        // The draw call takes no first instance, so the attributes are pointed at it instead, 16
        // bytes apart for four floats each.
        for (int i = 0; i < MeshBuffers.OfInstance; i++)
            Rlgl.SetVertexAttribute(MeshBuffers.FirstOfInstance + (uint)i, 4, MeshBuffers.Float, false, sizeof(Instance), first * sizeof(Instance) + i * 16);
        Rlgl.DrawVertexArrayElementsInstanced(start, indices, null, instances);
    }

    /// <summary>
    /// Reaches the shader that is enabled at the moment, so Begin must have run.
    /// </summary>
    static void Set(int location, float value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Float, 1);
    static void Set(int location, Vector3 value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Vec3, 1);
}
