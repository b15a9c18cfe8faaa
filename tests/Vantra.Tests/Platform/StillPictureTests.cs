using System.Numerics;
using Vantra.Ui;

namespace Vantra.Tests.Platform;

/// <summary>Which frames of a page are rendered.</summary>
public sealed class StillPictureTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly IdleFrameSkipper _still;
    private readonly MeshRenderer _thing = new() { Mesh = new(), Materials = [new((Shader?)null)] };
    private readonly UiGroup _screen = new();
    private readonly Label _label = new() { Text = "1" };

    public StillPictureTests()
    {
        _still = new(_loop);
        _thing.Values.Set("_Color1", Color.White);
        Scenes.Active.Add(new SceneObject("thing") { _thing });
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), new SceneObject("screen") { new ScreenLayer(), _screen, new SceneObject("label") { _label } } });
        Count(seconds: 1);
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void AnUnchangedPageIsRarelyRendered() => Assert.InRange(Count(seconds: 2), 5, 15);

    [Fact]
    public void MovementIsRenderedInEveryFrame()
    {
        (string, Action<int>)[] movements =
        [
            ("place", i => _thing.Transform.LocalPosition = new(.001f * i, 0, 0)),
            ("material", i => _thing.Material!.Color = new(.001f * i, 0, 0)),
            ("value", i => _thing.Values.Set("_Light", i)),
            ("shape", i => _thing.Mesh!.Positions = [new Vector3(i, 0, 0)]),
            ("text", i => _label.Text = $"{i}"),
            ("fading screen", i => _screen.Opacity = i / 60f),
            ("window's size", static i => Input.Feed(InputEvent.Resize(800 + i, 450))),
            ("by hand", static _ => Graphics.RequestRedraw()),
            ("pointer", static i => Input.Feed(InputEvent.Move(new(i, 0)))),
        ];
        foreach (var (name, move) in movements) Assert.True(Count(seconds: 1, move) == 60, name);
    }

    /// <summary>An example is a shader that uses the time.</summary>
    [Fact]
    public void UnreportedMovementIsDetectedSoon()
    {
        var time = 0;
        var (mesh, material) = (new Mesh(), new Material((Shader?)null));
        _loop.Register(FrameStage.Cameras, 1, () =>
        {
            material.Values.Set("_Time", time);
            Graphics.DrawNow(mesh, Matrix4x4.Identity, material);
        });
        Count(seconds: 1);
        Assert.InRange(Count(seconds: 1), 4, 8);
        Assert.InRange(Count(seconds: 2, _ => time++), 105, 120);
        Count(seconds: 1);
        Assert.InRange(Count(seconds: 1), 4, 8);
    }

    [Fact]
    public void AChangeIsRenderedImmediatelyAndOnce()
    {
        while (_loop.Step(1 / 60.0, _still.ShouldDraw)) { }
        _label.Text = "2";
        Assert.True(_loop.Step(1 / 60.0, _still.ShouldDraw));
        Assert.InRange(Count(seconds: 1), 4, 8);
    }

    /// <summary>Examples are a car that settles on its springs, and spectators.</summary>
    [Fact]
    public void SmallMovementsAreRenderedLessOften()
    {
        Assert.InRange(Count(seconds: 1, i => _thing.Transform.LocalPosition = new(0, i % 2 * 1e-6f, 0)), 4, 8);
        Input.Feed(InputEvent.Resize(1600, 900));
        Count(seconds: 1);
        Assert.InRange(Count(seconds: 1, i => _thing.Values.SetSlowlyChanging("_Time", i / 60f)), 14, 20);
    }

    [Fact]
    public void BehindOtherWindowsTenFramesPerSecondAreEnough()
    {
        Input.Feed(new(InputKind.FocusLost));
        Assert.InRange(Count(seconds: 2, i => _thing.Transform.LocalPosition = new(i, 0, 0)), 18, 22);
        Count(seconds: 1);
        Assert.InRange(Count(seconds: 2), 8, 12);
        Input.Feed(new(InputKind.FocusGained));
        Assert.Equal(60, Count(seconds: 1, i => _thing.Transform.LocalPosition = new(-i, 0, 0)));
    }

    private int Count(float seconds, Action<int>? move = null)
    {
        var pictures = 0;
        for (var i = 1; i <= seconds * 60; i++)
        {
            move?.Invoke(i);
            if (_loop.Step(1 / 60.0, _still.ShouldDraw)) pictures++;
        }
        return pictures;
    }
}
