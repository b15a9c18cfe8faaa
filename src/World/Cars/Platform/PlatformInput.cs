using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace Q2X.Dealer;

/// <summary>Input for turning the platform: a drag that begins outside all controls, the keys Q and E, or the right stick.</summary>
internal sealed class PlatformInput
{
    private const float ScreensASecond = .35f; // while a key is held

    private bool _isDrag;

    /// <summary>Movement in this frame, in pixels.</summary>
    public float Dx { get; private set; }
    public Vector2 TouchPosition { get; private set; }

    /// <summary>Whether the pointer is held, and was not pressed on a control.</summary>
    public bool IsTouched { get; private set; }

    /// <summary>Whether the pointer is held this way, or a key or the stick turns the platform.</summary>
    public bool IsTurning { get; private set; }

    public void Update()
    {
        // Screens take no presses while they open and close, but still cover the platform.
        if (Input.PointerWentDown()) _isDrag = UserInterface.Current.Find(Input.PointerPosition, onlyActive: false) is null;
        // A click can begin and end within a long frame.
        IsTouched = _isDrag && (Input.IsPointerHeld() || Input.PointerWentDown());
        _isDrag &= Input.IsPointerHeld();
        if (IsTouched) TouchPosition = Input.PointerPosition;

        var turn = (Input.IsHeld(Key.E) ? 1 : 0) - (Input.IsHeld(Key.Q) ? 1 : 0) + Input.Axis("RotationAzimuth");
        IsTurning = IsTouched || turn != 0;
        Dx = (IsTouched && !Input.PointerWentDown() ? Input.PointerDelta.X : 0) + turn * ScreensASecond * Window.Size.X * GameTime.UnscaledDelta;
    }
}
