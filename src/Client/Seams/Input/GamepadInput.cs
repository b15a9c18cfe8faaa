using System.Numerics;
using Vantra;

namespace QVX;

public enum GamepadType { None = 0, Xbox = 1, Android = 2 }

/// <summary>Gamepad input for the game's own controls: triggers act as buttons, and a held stick repeats its step.</summary>
public static class GamepadInput
{
    private const double CheckSeconds = 5, FastFireInitialDelay = .5, FastFireEachDelay = .08;
    private const float DeadZoneSquared = .25f;

    private static State Own => GameLoop.Current.Part<State>();

    public enum Button
    {
        LeftTrigger = 0, RightTrigger = 1, LeftBumper = 2, RightBumper = 3, LeftStick = 4, RightStick = 5, A = 6, B = 7, X = 8, Y = 9,
    }

    private sealed class State
    {
        public GamepadType Type { get; set; }
        public double NextCheck { get; set; }
        public AxisButton Left { get; } = new("JoystickLeftTrigger");
        public AxisButton Right { get; } = new("JoystickRightTrigger");
        public Control Navigation { get; } = new("UINavigationHorizontal", "UINavigationVertical");
        public Control Navigation2 { get; } = new("UINavigation2Horizontal", "UINavigation2Vertical");
    }

    /// <summary>An axis that counts as pressed beyond half its travel. Reading it for the first time while it is held reports no press.</summary>
    public sealed class AxisButton(string name)
    {
        private bool _isHeld, _wentDown, _wentUp;
        private int _frame = -2;

        public bool Get() => Input.Axis(name) > .5f;
        public bool GetDown() => Poll()._wentDown;
        public bool GetUp() => Poll()._wentUp;

        private AxisButton Poll()
        {
            if (_frame == Frame.Number) return this;
            var (isHeld, wasHeld) = (Get(), _frame < Frame.Number - 1 ? Get() : _isHeld);
            _isHeld = isHeld;
            _wentDown = isHeld && !wasHeld;
            _wentUp = !isHeld && wasHeld;
            _frame = Frame.Number;
            return this;
        }
    }

    /// <summary>A stick that steps once, pauses, and then repeats while it is held.</summary>
    private sealed class Control(string axisX, string axisY)
    {
        private int _lastProcessedFrame = -1;
        private Vector2 _lastResult;
        private double _inputRegistered = -1, _nextFireTime;

        public Vector2 GetValue()
        {
            if (_lastProcessedFrame == Frame.Number) return _lastResult;
            _lastProcessedFrame = Frame.Number;
            return _lastResult = CurrentInput(GameTime.UnscaledNow);
        }

        private Vector2 CurrentInput(double now)
        {
            var value = GetAxisVector(axisX, axisY);
            if (value.LengthSquared() < DeadZoneSquared)
            {
                _inputRegistered = -1;
                return Vector2.Zero;
            }
            if (_inputRegistered < 0)
            {
                _inputRegistered = now;
                return value;
            }
            if (now < _inputRegistered + FastFireInitialDelay || now < _nextFireTime) return Vector2.Zero;
            _nextFireTime = now + FastFireEachDelay;
            return value;
        }
    }

    /// <summary>Returns whether a gamepad is connected. Checks the devices every few seconds.</summary>
    public static bool IsPresent()
    {
        var state = Own;
        if (GameTime.UnscaledNow < state.NextCheck) return state.Type != GamepadType.None;
        state.NextCheck = GameTime.UnscaledNow + CheckSeconds;
        var name = Input.PadNames.FirstOrDefault(static name => name.Length > 0);
        state.Type = name is null ? GamepadType.None
            : name.Contains("xbox", StringComparison.OrdinalIgnoreCase) || name.Contains("x-box", StringComparison.OrdinalIgnoreCase) ? GamepadType.Xbox
            : GamepadType.Android;
        return state.Type != GamepadType.None;
    }

    public static bool GetDown(Button button) => button switch
    {
        Button.LeftTrigger => GetLeftTrigger().GetDown(),
        Button.RightTrigger => GetRightTrigger().GetDown(),
        _ => Input.WentDown(PadButtonOf(button)),
    };

    public static bool GetUp(Button button) => button switch
    {
        Button.LeftTrigger => GetLeftTrigger().GetUp(),
        Button.RightTrigger => GetRightTrigger().GetUp(),
        _ => Input.WentUp(PadButtonOf(button)),
    };

    public static AxisButton GetLeftTrigger() => Own.Left;
    public static AxisButton GetRightTrigger() => Own.Right;
    public static string GetSpriteName(Button button) => $"gamepad-{button}";

    /// <summary>Returns the smoothed axes, or the raw ones while game time is paused, so that menus stay usable.</summary>
    public static Vector2 GetAxisVector(string axisX, string axisY) =>
        GameTime.Scale == 0 ? new(Input.Axis(axisX), Input.Axis(axisY)) : new(Input.SmoothAxis(axisX), Input.SmoothAxis(axisY));

    public static Vector2 GetLeftStickAxis() => GetAxisVector("UINavigationHorizontal", "UINavigationVertical");
    public static Vector2 GetDrag() => GetAxisVector("DragHorizontal", "DragVertical");
    public static Vector2 GetDrag2() => GetAxisVector("DragHorizontal2", "DragVertical2");
    public static Vector2 GetRotationAxis() => GetAxisVector("RotationAzimuth", "RotationPolar");
    public static float GetAcceleration() => IsPresent() && GetRightTrigger().Get() ? 1 : 0;
    public static float GetBrake() => IsPresent() && GetLeftTrigger().Get() ? 1 : 0;
    public static float GetSteer() => IsPresent() ? Input.SmoothAxis("JoystickSteer") : 0;
    public static float GetHandbrake() => IsPresent() && Input.IsHeld(PadButton.West) ? 1 : 0;
    public static Vector2 UINavigation() => Own.Navigation.GetValue();
    public static Vector2 UINavigation2() => Own.Navigation2.GetValue();

    private static PadButton PadButtonOf(Button button) => button switch
    {
        Button.LeftBumper => PadButton.LeftShoulder,
        Button.RightBumper => PadButton.RightShoulder,
        Button.LeftStick => PadButton.LeftStick,
        Button.RightStick => PadButton.RightStick,
        Button.A => PadButton.South,
        Button.B => PadButton.East,
        Button.X => PadButton.West,
        _ => PadButton.North,
    };
}
