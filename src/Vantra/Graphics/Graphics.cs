using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>
/// Drawing by hand: the active target, values for all shaders, draws at once and draws for the coming frame. Without a
/// device every call does nothing, so whole scenes run where nothing can be drawn.
/// </summary>
public static class Graphics
{
    /// <summary>Values that every shader can read; those of a material or a renderer win.</summary>
    public static PropertySet Globals => World.Globals;

    /// <summary>Pixels of the window, or of the picture that stands for it.</summary>
    public static (int Width, int Height) ScreenSize => ((int)Window.Size.X, (int)Window.Size.Y);

    /// <summary>What is being drawn into; null is the screen.</summary>
    public static RenderTarget? Target
    {
        get => World.Target;
        set => World.SetTargets(value, null);
    }

    /// <summary>Since the frame began; a pass is a row of draws into one target.</summary>
    public static (int Passes, int Calls, long Triangles) Drawn => (World.Passes, World.DrawCalls, World.Triangles);

    /// <summary>Samples that a call changes, the interface with them, several times where things cover one another. Waits for it: for benchmarks.</summary>
    public static long CountSamples(Action draw) => World.Device?.CountSamples(draw) ?? 0;

    /// <summary>Waits until the device has drawn all that it was told. A window does so when it shows its picture; for benchmarks without one.</summary>
    public static void Finish() => World.Device?.Gl.Finish();

    /// <summary>Each draw and clear of a call, without those of the interface. Waits for every one: for benchmarks.</summary>
    public static IReadOnlyList<DrawCost> CountDraws(Action draw)
    {
        if (World.Device is not { } device) return [];
        var counter = device.Counter = new(device.Gl);
        draw();
        device.Counter = null;
        return counter.Costs;
    }

    /// <summary>
    /// Has this frame drawn, or the next one when it is being drawn already. A page that stands still is drawn a few times a second;
    /// what begins to move there without a renderer, and is not to wait for that, calls this.
    /// </summary>
    public static void AskForPicture() => World.IsPictureWanted = true;

    internal static RenderWorld World => GameLoop.Current.Part<RenderWorld>();

    /// <summary>Draws with this context from now on; null goes on without one.</summary>
    public static void Attach(GL? gl) => World.Attach(gl);

    /// <summary>To be called after another library drew in the same context: what was set before no longer holds.</summary>
    public static void ForgetState() => World.Device?.ForgetState();

    /// <summary>A global keyword joins those of every material.</summary>
    public static void SetKeyword(string keyword, bool enabled) => World.Keywords.Set(keyword, enabled);

    public static bool HasKeyword(string keyword) => World.Keywords.Contains(keyword);

    /// <summary>Two pictures of one size in one draw, without depth.</summary>
    public static void SetTargets(RenderTarget first, RenderTarget second) => World.SetTargets(first, second);

    public static void Clear(Color color, bool depth = true) => World.Device?.Clear(color, depth);

    public static void ClearDepth() => World.Device?.Clear(null, depth: true);

    /// <summary>Draws at once into the active target.</summary>
    public static void DrawNow(Mesh mesh, in Matrix4x4 matrix, Material material, int pass = 0, int subMesh = 0) =>
        World.Draw(mesh, subMesh, matrix, material, pass, null, null, mirrored: false);

    /// <summary>
    /// Draws in this frame's passes without a renderer: in the next pass of one camera, or in those of all that see
    /// the layer.
    /// </summary>
    public static void Draw(Mesh mesh, in Matrix4x4 matrix, Material material, int layer = 0, Camera? camera = null) =>
        World.Add(new(mesh, matrix, material, layer, camera));
}
