/*
 * Lets a developer step through the textures that the chain reports and look at one of them.
 * Render draws a tool window whose buttons change ActiveRenderTextureIndex and Mode, and Draw
 * reads both to copy the chosen texture to the screen. Draw doesn't test for None, so its caller
 * decides when it runs.
 */
using SkiaSharp;
using Vantra;
using Vantra.Gui;

namespace QVX.Render;

/// <summary>Shows one of the chain's textures instead of the finished picture.</summary>
public sealed class PostProcessorDebugger
{
    private const int WindowId = 2;

    private Material? _material;
    private SKRect _window = SKRect.Create(10, 10, 640, 60);

    public enum DebugMode
    {
        None,
        Color,
        Alpha,
    }

    public DebugMode Mode { get; set; }
    public int ActiveRenderTextureIndex { get; set; }

    public void NextDebugMode() => Mode = (DebugMode)(((int)Mode + 1) % 3);

    /// <summary>Draws its buttons, as a window of the tools.</summary>
    public void Render() => _window = GuiLayout.Window(WindowId, _window, _ =>
    {
        using var row = GuiLayout.Horizontal();
        var pictures = PostProcessor.Common.RenderTextures;
        var step = GuiLayout.Button("<") ? -1 : 0;
        if (GuiLayout.Button(">")) step = 1;
        // C# keeps the sign of a remainder, so the count is added and the remainder taken again:
        // from 0, a step of -1 among 5 textures gives -1 + 5 = 4. This also runs with step 0,
        // which keeps the index valid for the label below.
        if (pictures.Count > 0) ActiveRenderTextureIndex = ((ActiveRenderTextureIndex + step) % pictures.Count + pictures.Count) % pictures.Count;
        if (GuiLayout.Button($"{Mode}")) NextDebugMode();
        GuiLayout.Label(pictures.Count > 0 ? pictures[ActiveRenderTextureIndex].Name : "This quality tier has no render chain.");
        GuiLayout.DragWindow();
    });

    public void Draw(PostProcessorCommon postprocessor)
    {
        var textures = postprocessor.RenderTextures;
        if (textures.Count == 0) return;
        if (!_material.Exists()) _material = postprocessor.CreateMaterial("Postprocess/Debug", isRenderToBackbuffer: true);
        var texture = textures[(ActiveRenderTextureIndex % textures.Count + textures.Count) % textures.Count];
        var filter = texture.Filter;
        postprocessor.Blit(null, texture, _material, TextureFilter.Point, materialPass: Mode == DebugMode.Alpha ? 1 : 0);
        // Point sampling is for this view only; passes that read the texture later need its own
        // filter back.
        texture.Filter = filter;
    }
}
