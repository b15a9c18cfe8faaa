using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>
/// Direct access to drawing: the active target, values for all shaders, and draw calls that run at once or later in this frame.
/// Without a device every call does nothing, so whole scenes run where nothing can be drawn.
/// </summary>
public static class Graphics
{
    /// <summary>Values that every shader can read; those of a material or a renderer win.</summary>
    public static PropertySet Globals => World.Globals;

    /// <summary>Size in pixels of the window, or of the render target that replaces it.</summary>
    public static (int Width, int Height) ScreenSize => ((int)Window.Size.X, (int)Window.Size.Y);

    /// <summary>The target that is being drawn into; null for the screen.</summary>
    public static RenderTarget? Target
    {
        get => World.Target;
        set => World.SetTargets(value, null);
    }

    /// <summary>Counts since the frame began; a pass is a series of draw calls into one target.</summary>
    public static (int Passes, int Calls, long Triangles) Drawn => (World.Passes, World.DrawCalls, World.Triangles);

    /// <summary>
    /// Returns how many samples a call draws, those of the interface included. Where things cover one another, each counts.
    /// Waits for the device: only for benchmarks.
    /// </summary>
    public static long CountSamples(Action draw) => World.Device?.CountSamples(draw) ?? 0;

    /// <summary>Waits until the device has finished drawing. A window does so when it presents its picture; for benchmarks without one.</summary>
    public static void Finish() => World.Device?.Gl.Finish();

    /// <summary>
    /// Returns the cost of each draw and clear in a call, without those of the interface. Waits for
    /// every one: only for benchmarks.
    /// </summary>
    public static IReadOnlyList<DrawCost> CountDraws(Action draw)
    {
        if (World.Device is not { } device) return [];
        var counter = device.Counter = new(device.Gl);
        draw();
        device.Counter = null;
        return counter.Costs;
    }

    /// <summary>
    /// Requests that this frame is drawn, or the next one if this one is being drawn already. A page that stands still is drawn
    /// only a few times a second; call this when something begins to move there without a renderer and must not wait for that.
    /// </summary>
    public static void RequestRedraw() => World.IsRedrawRequested = true;

    internal static RenderWorld World => GameLoop.Current.Part<RenderWorld>();

    /// <summary>Draws with this context from now on; null to draw nothing.</summary>
    public static void Attach(GL? gl) => World.Attach(gl);

    /// <summary>Resets the state of the context. Must be called after another library has drawn in it.</summary>
    public static void ResetState() => World.Device?.ResetState();

    /// <summary>Switches a global keyword, which applies to every material in addition to its own.</summary>
    public static void SetKeyword(string keyword, bool enabled) => World.Keywords.Set(keyword, enabled);

    public static bool HasKeyword(string keyword) => World.Keywords.Contains(keyword);

    /// <summary>Draws into two targets of the same size at once, without depth.</summary>
    public static void SetTargets(RenderTarget first, RenderTarget second) => World.SetTargets(first, second);

    public static void Clear(Color color, bool depth = true) => World.Device?.Clear(color, depth);

    public static void ClearDepth() => World.Device?.Clear(null, depth: true);

    /// <summary>Draws at once into the active target.</summary>
    public static void DrawNow(Mesh mesh, in Matrix4x4 matrix, Material material, int pass = 0, int subMesh = 0) =>
        World.Draw(mesh, subMesh, matrix, material, pass, null, null, mirrored: false);

    /// <summary>Draws a mesh without a renderer in this frame: in the next pass of one camera, or in those of all that see the layer.</summary>
    public static void Draw(Mesh mesh, in Matrix4x4 matrix, Material material, int layer = 0, Camera? camera = null) =>
        World.Add(new(mesh, matrix, material, layer, camera));
}
