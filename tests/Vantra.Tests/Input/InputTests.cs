using System.Numerics;
using QVX.Tutorial;

namespace Vantra.Tests;

public sealed class InputTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    private void Frame(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var e in events) Input.Feed(e);
        _loop.Step(.1);
    }

    [Fact]
    public void APressWithinOneFrameIsDetected()
    {
        Frame(InputEvent.Press(Key.Return), InputEvent.Release(Key.Return), InputEvent.Down(new(10, 20)));
        Assert.Equal((true, true, false), (Input.WentDown(Key.Return), Input.WentUp(Key.Return), Input.IsHeld(Key.Return)));
        Assert.True(Input.AnyKeyWentDown);
        Assert.Equal((true, true, new Vector2(10, 20)), (Input.PointerWentDown(), Input.IsPointerHeld(), Input.PointerPosition));

        Frame(InputEvent.Press(Key.A));
        Frame(InputEvent.Press(Key.A) with { IsRepeat = true });
        Assert.Equal((false, true), (Input.WentDown(Key.A), Input.IsHeld(Key.A)));
        Assert.False(Input.PointerWentDown());
    }

    [Fact]
    public void AxesMoveInGameTimeUnderAllTheirNames()
    {
        Frame(new InputEvent(InputKind.PadAxis) { PadAxis = PadAxis.RightX, Value = 1 });

        Assert.Equal(1, Input.Axis("RotationAzimuthXBox"));
        Assert.Equal(.3f, Input.SmoothAxis("RotationAzimuth"), 3);
        Assert.Equal(0, Input.Axis("Rudder"));

        TimeScaler.Set(0);
        Frame();
        Assert.Equal(.3f, Input.SmoothAxis("DragHorizontal2Xbox"), 3);
    }

    [Fact]
    public void DisconnectingAGamepadReleasesEverything()
    {
        Frame(new InputEvent(InputKind.PadConnected) { Text = "Acme Wheel" }, new InputEvent(InputKind.PadDown) { PadButton = PadButton.South });
        Assert.Equal(["Acme Wheel Gamepad"], Input.PadNames);
        Assert.True(Input.IsHeld(PadButton.South));

        Frame(new InputEvent(InputKind.PadDisconnected));
        Assert.Equal((true, false, 0), (Input.WentUp(PadButton.South), Input.IsHeld(PadButton.South), Input.PadNames.Count));
    }

    [Fact]
    public void FingersAreStationaryUntilTheyAreLifted()
    {
        Frame(new(InputKind.Touch) { Touch = new(3, new(1, 1), TouchPhase.Began) }, new(InputKind.Touch) { Touch = new(3, new(2, 1), TouchPhase.Moved) });
        Assert.Equal(new(3, new(2, 1), TouchPhase.Began), Assert.Single(Input.Touches)); // code that tracks a touch must see it begin
        Frame();
        Assert.Equal(TouchPhase.Stationary, Assert.Single(Input.Touches).Phase);
        Frame(new InputEvent(InputKind.Touch) { Touch = new(3, new(1, 1), TouchPhase.Ended) });
        Assert.Equal(TouchPhase.Ended, Assert.Single(Input.Touches).Phase);
        Frame();
        Assert.Empty(Input.Touches);
    }

    [Fact]
    public void TheWindowReportsItsChanges()
    {
        var told = new List<string>();
        Window.Resized += () => told.Add($"{Window.Size.X}x{Window.Size.Y}");
        Window.PauseChanged += paused => told.Add($"paused {paused}");
        Window.Quitting += () => throw new InvalidDataException("cannot save");
        Window.Quitting += () => told.Add("saved");

        Frame(new InputEvent(InputKind.Restored)); // restored from being maximised, not from being minimised
        Frame(InputEvent.Resize(800, 600), InputEvent.Resize(800, 600), new(InputKind.Minimised), new(InputKind.QuitRequested));

        Assert.Equal(["800x600", "paused True", "saved"], told);
    }

    [Fact]
    public void OnlyWebAddressesAreOpened()
    {
        var errors = 0;
        GameLoop.Logged += _ => errors++;
        foreach (var address in new[] { "file:///etc/passwd", "javascript:alert(1)", "/bin/sh", "" }) Assert.False(Desktop.Open(address));
        Assert.Equal(4, errors);
    }

    [Fact]
    public void AWindowThatLosesFocusReleasesEverything()
    {
        Frame(InputEvent.Press(Key.Space), InputEvent.Down(new(5, 5)), new(InputKind.PadDown) { PadButton = PadButton.South },
            new(InputKind.PadAxis) { PadAxis = PadAxis.RightTrigger, Value = 1 });
        Frame(new InputEvent(InputKind.FocusLost));

        Assert.Equal((true, false), (Input.WentUp(Key.Space), Input.IsHeld(Key.Space)));
        Assert.Equal((false, false, 0), (Input.IsPointerHeld(), Input.IsHeld(PadButton.South), Input.Axis("JoystickRightTrigger")));
    }
}
