using System.Numerics;
using Plugins.Vyro.Common.Models;
using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Controls the throttle until the start; after that the race holds it open.</summary>
public sealed class HudAcceleratorModel : IHudAccelerator
{
    /// <summary>Pixels that the finger travels up to full throttle.</summary>
    private const float Travel = 200;

    private DragRace _dragRace = null!;
    private IDragRaceMode _dragRaceMode = null!;
    private CommonCar _car = null!;
    private bool _hasBurnout, _isFingerDown, _isDragStarted, _isPulled, _isPressed;
    private Vector2 _startDragPosition;

    public bool IsActive { get; private set; }
    public bool IsSlider { get; private set; }
    public float Value { get; private set; }

    /// <summary>How far the gamepad's right trigger is pulled. While a dialogue is open, it answers that instead, as the key does.</summary>
    private static float Trigger => Screens.CurrentScreen is null or HUDScreen ? Input.Axis("JoystickRightTrigger") : 0;

    public void Setup(DragRace dragRace)
    {
        (_dragRace, _dragRaceMode) = (dragRace, dragRace.DragRaceProvider);
        _car = _dragRaceMode.PlayerCar!.Vyro!.CommonCar;
        _hasBurnout = dragRace.RaceSettings!.HasBurnout;
        IsSlider = dragRace.RaceSettings.IsAccelerometerSlider;
    }

    public void Update()
    {
        var isStarted = _dragRaceMode.RaceIsStarted && !_dragRace.WaitsForLaunch;
        var isShown = !isStarted && (!_hasBurnout || !_dragRaceMode.RaceIsBurnouted || _dragRaceMode.RaceIsMovedToStart);
        IsActive = isShown && _dragRaceMode.PlayerFinishedTime == 0;
        if (isStarted) return;

        var (trigger, wasPulled) = (Trigger, _isPulled);
        _isPulled = IsActive && trigger > 0;
        if (_isPulled && !wasPulled) _dragRaceMode.ActivateGame();
        var finger = _isPressed ? 1 : IsSlider ? FollowFinger() : 0;
        // A control that stays held while the car rolls to the line still counts when it stands there.
        Value = IsActive ? Math.Max(finger, trigger) : 0;
        if (IsActive) _car.Accelerate = Value;
    }

    public void OnAccelPress(PointerEvent e)
    {
        _dragRaceMode.ActivateGame();
        _isPressed = true;
    }

    public void OnAccelRelease(PointerEvent e) => _isPressed = false;

    /// <summary>
    /// Returns the throttle that a drag in the right half of the window sets. Only the start of the drag must be free of other controls: the
    /// finger may pass over them, and lifting it there releases the throttle as well.
    /// </summary>
    private float FollowFinger()
    {
        var position = Input.PointerPosition;
        if (Input.PointerWentDown()) _isFingerDown = UserInterface.Current.Find(position) is null;
        if (!Input.IsPointerHeld()) _isFingerDown = false;
        if (!_isFingerDown) _isDragStarted = false;
        else if (_isDragStarted) return Math.Clamp((position.Y - _startDragPosition.Y) / Travel, 0, 1);
        else if (position.X > Window.Size.X / 2)
        {
            (_isDragStarted, _startDragPosition) = (true, position);
            _dragRaceMode.ActivateGame();
        }
        return 0;
    }
}
