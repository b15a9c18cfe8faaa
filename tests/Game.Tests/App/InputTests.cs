using System.Numerics;
using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class InputTests : IDisposable
{
    private readonly GameStage _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ADragReportsTheMovementOfEachFrameAndAlwaysItsEnd()
    {
        var input = new InputWrapper();
        Assert.Equal((Vector2.Zero, true), Frame(InputEvent.Down(new(100, 100))));
        Assert.Equal((new Vector2(5, -2), true), Frame(InputEvent.Move(new(105, 98))));
        Assert.Equal((Vector2.Zero, true), Frame());
        Assert.Equal((new Vector2(1, 0), false), Frame(InputEvent.Move(new(106, 98)), InputEvent.Up(new(106, 98))));
        Assert.Equal((Vector2.Zero, false), Frame(InputEvent.Move(new(300, 300))));

        (Vector2, bool) Frame(params InputEvent[] events)
        {
            foreach (var e in events) Input.Feed(e);
            _game.Step();
            input.Update();
            return (new(input.Dx, input.Dy), input.IsTouched);
        }
    }

    [Fact]
    public void AFingerThatReplacesAnotherDoesNotZoom()
    {
        var input = new InputWrapper();
        Assert.Equal(0, Frame((1, 100, TouchPhase.Began), (2, 900, TouchPhase.Began)));
        Assert.Equal(20, Frame((2, 920, TouchPhase.Moved)));
        Assert.Equal(0, Frame((2, 920, TouchPhase.Ended), (3, 300, TouchPhase.Began)));
        Assert.Equal(5, Frame((3, 305, TouchPhase.Moved)));

        float Frame(params (int Id, float X, TouchPhase Phase)[] touches)
        {
            foreach (var (id, x, phase) in touches) Input.Feed(new(InputKind.Touch) { Touch = new() { Id = id, Position = new(x, 100), Phase = phase } });
            _game.Step();
            input.Update();
            return input.Dz;
        }
    }

    [Fact]
    public void TheRightButtonZooms()
    {
        var input = new InputWrapper();
        var (zoom, turn) = (0f, 0f);
        foreach (var e in (InputEvent[])[InputEvent.Down(new(100, 100), button: 1), InputEvent.Move(new(110, 95)), InputEvent.Up(new(112, 95), button: 1), InputEvent.Move(new(300, 300))])
        {
            Input.Feed(e);
            _game.Step();
            input.Update();
            (zoom, turn) = (zoom + input.Dz, turn + MathF.Abs(input.Dx));
        }
        Assert.InRange(zoom, 5, 7);
        Assert.Equal(0, turn);
    }

    [Fact]
    public void TheGamepadRotatesTheGarageCamera()
    {
        Input.Feed(new(InputKind.PadConnected) { Text = "Xbox pad" });
        Input.Feed(new(InputKind.PadAxis) { PadAxis = PadAxis.RightX, Value = 1 });
        _game.Step();
        var listener = new GarageCameraMover { MainCamera = new() }.Input;
        listener.Update();
        Assert.NotEqual(0, listener.Dx);
    }

    [Fact]
    public void AHeldStickStepsOnceAndThenRepeatsAfterADelay()
    {
        Input.Feed(new(InputKind.PadConnected) { Text = "Xbox pad" });
        Input.Feed(new(InputKind.PadAxis) { PadAxis = PadAxis.LeftX, Value = 1 });
        var steps = new List<double>();
        for (var begin = GameTime.UnscaledNow; GameTime.UnscaledNow < begin + 1;)
        {
            _game.Step();
            if (GamepadInput.UINavigation().X > 0) steps.Add(GameTime.UnscaledNow);
        }
        Assert.InRange(steps[1] - steps[0], .49, .53);
        Assert.All(steps.Skip(1).Zip(steps.Skip(2)), pair => Assert.InRange(pair.Second - pair.First, .07, .11));
    }

    [Fact]
    public void InvalidAddressesAreIgnored()
    {
        var answers = new Queue<string>(["<html>busy</html>", "", " 203.0.113.7\n"]);
        Assert.Equal("203.0.113.7", new IpAddressProvider(() => Task.FromResult(answers.Dequeue())).GetIpAddress().Result);
    }
}
