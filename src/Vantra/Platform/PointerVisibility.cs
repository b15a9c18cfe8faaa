using System.Numerics;

namespace Vantra;

/// <summary>Hides the mouse pointer while the player uses keys or a gamepad, and shows it again at the first movement of the mouse.</summary>
internal sealed class PointerVisibility(GameLoop loop)
{
    private const double RestSeconds = 2;

    private double _movedAt;
    private bool _isShown = true, _usesKeys;

    /// <summary>Called once a frame, after its input.</summary>
    public void Update()
    {
        var (input, now) = (loop.Input, loop.Clock.UnscaledNow);
        var (isClicked, isPadPressed) = (input.Buttons.AnyWentDown, input.Pads.Buttons.AnyWentDown);
        if (isClicked) _usesKeys = false;
        else if (isPadPressed || input.Keys.AnyWentDown) _usesKeys = true;
        if (isClicked || input.PointerDelta != Vector2.Zero || input.Wheel != Vector2.Zero)
        {
            _movedAt = now;
            Show(true);
        }
        else if (isPadPressed || _usesKeys && now > _movedAt + RestSeconds) Show(false);
    }

    private void Show(bool isShown)
    {
        if (_isShown == isShown) return;
        _isShown = loop.Desktop.ShowsPointer = isShown;
        if (!isShown) loop.Input.Feed(new(InputKind.PointerLeave)); // otherwise the control below it would stay highlighted
    }
}
