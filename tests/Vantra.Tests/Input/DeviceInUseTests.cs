using Vantra.Ui;

namespace Vantra.Tests;

/// <summary>The device that the player uses (keyboard, mouse or gamepad) determines the names of buttons and what is shown.</summary>
public sealed class DeviceInUseTests : IDisposable
{
    private static readonly InputEvent PadPress = new(InputKind.PadDown) { PadButton = PadButton.South }, PadRelease = new(InputKind.PadUp) { PadButton = PadButton.South };

    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    private void Frame(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var e in events) Input.Feed(e);
        _loop.Step(.1);
    }

    [Fact]
    public void TheLastPressDeterminesTheDeviceInUse()
    {
        Frame();
        Assert.Null(Input.PadInUse);
        Frame(new InputEvent(InputKind.PadConnected) { PadMake = PadMake.PlayStation }); // nothing has been pressed yet
        Assert.Equal(PadMake.PlayStation, Input.PadInUse);
        Frame(InputEvent.Press(Key.A), new(InputKind.PadAxis) { PadAxis = PadAxis.LeftX, Value = .1f }); // a stick that is slightly off centre
        Assert.Null(Input.PadInUse);
        Frame(new InputEvent(InputKind.PadConnected) { Pad = 1, PadMake = PadMake.Nintendo });
        Assert.Null(Input.PadInUse);
        Frame(PadPress, PadRelease);
        Frame(new InputEvent(InputKind.PadConnected) { Pad = 2, PadMake = PadMake.Xbox }); // a gamepad that is only plugged in
        Assert.Equal(PadMake.PlayStation, Input.PadInUse);
        Frame(PadPress with { Pad = 1 });
        Assert.Equal(PadMake.Nintendo, Input.PadInUse);
        Frame(InputEvent.Down(default));
        Assert.Null(Input.PadInUse);
    }

    [Fact]
    public void OnlyDisconnectingTheGamepadInUseIsReported()
    {
        Frame(new InputEvent(InputKind.PadConnected), InputEvent.Press(Key.A));
        Frame(new InputEvent(InputKind.PadDisconnected));
        Assert.False(Input.LostPad);

        Frame(new InputEvent(InputKind.PadConnected), PadPress);
        Frame(new InputEvent(InputKind.PadDisconnected));
        Assert.True(Input.LostPad);
        Assert.Null(Input.PadInUse);
        Frame();
        Assert.False(Input.LostPad);

        Frame(new(InputKind.PadConnected), new(InputKind.PadConnected) { Pad = 1 }, PadPress with { Pad = 1 });
        Frame(new InputEvent(InputKind.PadDisconnected)); // the one that is not in use
        Assert.Equal((false, true), (Input.LostPad, Input.IsHeld(PadButton.South)));
        Frame(new InputEvent(InputKind.PadDisconnected));
        Assert.True(Input.LostPad);
    }

    [Fact]
    public void TheCursorIsHiddenByKeysAndGamepadAndShownByTheMouse()
    {
        Frame(InputEvent.Move(new(1, 1)));
        Wait();
        Assert.True(Desktop.ShowsPointer); // the player may be reading, with a hand on the mouse
        Frame(InputEvent.Press(Key.A));
        Assert.False(Desktop.ShowsPointer);
        Frame(InputEvent.Move(new(2, 2)));
        Assert.True(Desktop.ShowsPointer);
        Frame(PadPress);
        Assert.False(Desktop.ShowsPointer);

        void Wait()
        {
            for (var i = 0; i < 25; i++) Frame();
        }
    }

    [Fact]
    public void FullScreenIsToggledByItsKeyAndRemembered()
    {
        Frame(new InputEvent(InputKind.FullScreenToggled));
        Assert.Equal((true, 1), (Window.IsFullScreen, AppData.Preferences.GetInt("window.full")));
        Frame(new InputEvent(InputKind.FullScreenToggled));
        Assert.Equal((false, 0), (Window.IsFullScreen, AppData.Preferences.GetInt("window.full")));
    }

    [Theory]
    [InlineData(PadMake.Xbox, PadButton.South, false, "A")]
    [InlineData(PadMake.Nintendo, PadButton.South, false, "A")]
    [InlineData(PadMake.Nintendo, PadButton.West, false, "Y")]
    [InlineData(PadMake.PlayStation, PadButton.West, false, "pad_square")]
    [InlineData(PadMake.Xbox, PadButton.RightShoulder, true, "RT")]
    [InlineData(PadMake.PlayStation, PadButton.RightShoulder, true, "R2")]
    [InlineData(PadMake.PlayStation, PadButton.RightStick, false, "R3")]
    [InlineData(PadMake.Nintendo, PadButton.LeftShoulder, false, "L")]
    public void ButtonsHaveTheNamesPrintedOnThem(PadMake make, PadButton button, bool isTrigger, string name) => Assert.Equal(name, KeyName.Of(make, button, isTrigger));
}
