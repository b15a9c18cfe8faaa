using QVX.Render;

namespace Game.Debug;

/// <summary>Shows the chain of steps that makes the picture.</summary>
internal sealed class DebugRenderTextures : DebugMenuTab
{
    public override string Title => "Picture";

    public override IEnumerable<Line> Lines
    {
        get
        {
            var chain = PostProcessor.Common;
            yield return new("Render chain", chain.Debugger is null ? "" : "its buttons stay when this menu closes", chain.Debugger is null ? "Attach" : "Detach",
                () => chain.Debugger = chain.Debugger is null ? new() { Mode = PostProcessorDebugger.DebugMode.Color } : null);
            foreach (var picture in chain.RenderTextures) yield return new(picture.Name, $"{picture.Width} × {picture.Height}");
        }
    }
}
