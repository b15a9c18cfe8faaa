using QVX;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace Game.Debug;

/// <summary>Shows what a bug report should contain.</summary>
public sealed class DebugInfoWindow : DebugMenuTab
{
    public override string Title => "Info";

    public override IEnumerable<Line> Lines =>
    [
        new("Game", $"{GameApp.Title} {AppInfo.Version}"),
        new("System", Device.System),
        new("Graphics", $"{Device.GraphicsName}, {Device.GraphicsApi}"),
        new("Window", $"{Window.Size.X:0} × {Window.Size.Y:0}, {Quality.Level}"),
        new("Screen", Screens.CurrentScreen?.GetType().Name ?? "none"),
        new("Data", AppData.Folder.Path, "Copy", static () => Desktop.Clipboard = AppData.Folder.Path),
    ];
}
