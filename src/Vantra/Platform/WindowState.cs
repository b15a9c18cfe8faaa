using System.Numerics;

namespace Vantra;

internal sealed class WindowState
{
    public Vector2 Size { get; set; } = new(1920, 1080);
    public float Dpi { get; set; }
    public Action? Resized { get; set; }
}
