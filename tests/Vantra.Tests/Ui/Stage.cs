using System.Numerics;
using SkiaSharp;
using Vantra.Ui;

namespace Vantra.Tests.Ui;

/// <summary>A game with a single canvas, its window, and simulated input. Positions are relative to the top left.</summary>
internal sealed class Stage : IDisposable
{
    private readonly GameLoop _loop = new();

    public Stage(int width = 1920, int height = 1080)
    {
        Canvas = new Canvas();
        Root = new SceneObject("canvas") { Canvas };
        Input.Feed(InputEvent.Resize(width, height));
        _loop.Step(0);
        Scenes.Active.Add(Root);
    }

    public Canvas Canvas { get; }
    public SceneObject Root { get; }
    public UserInterface Interface => _loop.Part<UserInterface>();

    /// <summary>Adds content and lays it out.</summary>
    public T Add<T>(SceneObject content) where T : class
    {
        Root.Add(content);
        Step();
        return content.GetBelow<T>(includeInactive: true)!;
    }

    public void Step(double seconds = .02) => _loop.Step(seconds);

    public void Move(float x, float y) => Feed(InputEvent.Move(At(x, y)));
    public void Down(float x, float y) => Feed(InputEvent.Down(At(x, y)));
    public void Up(float x, float y) => Feed(InputEvent.Up(At(x, y)));

    public void Click(float x, float y)
    {
        Down(x, y);
        Up(x, y);
    }

    public void Press(Key key, KeyModifiers modifiers = 0)
    {
        Feed(InputEvent.Press(key, modifiers));
        Feed(InputEvent.Release(key, modifiers));
    }

    public void Feed(InputEvent e)
    {
        Input.Feed(e);
        Step();
    }

    /// <summary>Draws everything, like a frame of a game with a window.</summary>
    public SKBitmap Draw()
    {
        var size = Window.Size;
        var picture = new SKBitmap((int)size.X, (int)size.Y);
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Black);
        Interface.Draw(canvas);
        return picture;
    }

    /// <summary>Returns the resulting left, top, width and height, relative to the top left of the canvas.</summary>
    public static (float Left, float Top, float Width, float Height) BoxOf(Component component)
    {
        var rect = (RectTransform)component.Transform;
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var canvas = (RectTransform)rect.Root;
        return (Round(corners[1].X), Round(canvas.Size.Y - corners[1].Y), Round(corners[2].X - corners[1].X), Round(corners[1].Y - corners[0].Y));

        static float Round(float value) => MathF.Round(value, 1);
    }

    public void Dispose() => _loop.Dispose();

    private static Vector2 At(float x, float y) => new(x, Window.Size.Y - y);
}
