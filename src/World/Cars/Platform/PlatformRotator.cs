using System.Numerics;
using Vantra;

namespace Q2X.Dealer;

/// <summary>Turns the platform with the player's input, and back to its heading when the input ends.</summary>
public sealed class PlatformRotator : Component
{
    private const float TapDetectRectSize = 50, StillDegreesASecond = 1;

    private PlatformInput? _input;
    private Quaternion _defaultRotation = Quaternion.Identity;
    private bool _isActivated, _hasDefault;
    private float _podiumRotationSpeed; // degrees a second
    private double _touchStartTime, _touchReleaseTime; // 0 is none
    private Vector2 _tapPlace;
    private (float Degrees, float Elapsed, float Done)? _restore;

    /// <summary>Degrees a second for a drag over the whole width.</summary>
    [Authored] public float SpeedFactor { get; set; } = 700;

    /// <summary>The share of the speed that is left after a second.</summary>
    [Authored] public float FrictionFactor { get; set; } = .08f;
    [Authored] public float RestoreDuration { get; set; } = 1;
    [Authored] public Curve RestoreCurve { get; set; } = Curve.Linear((0, 0), (1, 1));
    [Authored] public bool IsEnable { get; set; } = true;

    /// <summary>Whether a drag turns the platform at once. Otherwise a tap activates turning, and another one ends it.</summary>
    [Authored]
    public bool RotateAlways
    {
        get;
        set
        {
            if (field == value) return;
            if (_isActivated) RestoreAngle();
            field = value;
            _isActivated = false;
            _touchStartTime = 0;
            _touchReleaseTime = 0;
        }
    }

    /// <summary>Seconds at rest before the platform turns back, if <see cref="RotateAlways"/> is set.</summary>
    [Authored] public float RotateAlwaysRestorePositionDelay { get; set; } = 2;

    /// <summary>Margins in which taps are ignored, as shares of the screen: left and bottom.</summary>
    [Authored] public Vector2 ActivateZoneMin { get; set; } = new(.1f, .2f);
    /// <summary>Margins at the right and the top; see <see cref="ActivateZoneMin"/>.</summary>
    [Authored] public Vector2 ActivateZoneMax { get; set; } = new(.1f, .2f);

    /// <summary>Whether a drag would turn the platform.</summary>
    public bool CanTurn => RotateAlways || _isActivated;

    /// <summary>Raised when a tap has activated turning or ended it.</summary>
    public event Action<bool>? ActivityChanged;

    /// <summary>Ends turning, as another tap would.</summary>
    public void StopTurning()
    {
        if (_isActivated) Switch();
    }

    /// <summary>Turns the platform back to its heading, by the shorter way.</summary>
    public void RestoreAngle()
    {
        var turned = Transform.EulerAngles.Y;
        _restore = (turned > 180 ? turned - 360 : turned, 0, 0);
    }

    protected override void OnEnable()
    {
        if (!_hasDefault) (_defaultRotation, _hasDefault) = (Transform.LocalRotation, true);
        Transform.LocalRotation = _defaultRotation;
        if (IsEnable) _input = new();
    }

    protected override void OnDisable()
    {
        (_input, _isActivated, _restore) = (null, false, null);
        (_touchStartTime, _touchReleaseTime, _podiumRotationSpeed) = (0, 0, 0);
    }

    protected override void Update()
    {
        if (_input is not { } input) return;
        input.Update();
        if (RotateAlways ? HasHoldChanged(input) : WasTapped(input)) Switch();
        else if (_isActivated) Turn(input);
        if (_restore is not null) TurnBack();
    }

    private void Switch()
    {
        _isActivated = !_isActivated;
        if (_isActivated) _restore = null;
        else RestoreAngle();
        if (!RotateAlways) ActivityChanged?.Invoke(_isActivated);
    }

    private void Turn(PlatformInput input)
    {
        var seconds = GameTime.SmoothDelta;
        _podiumRotationSpeed -= SpeedFactor * input.Dx / Window.Size.X;
        Transform.TurnLocal(Vector3.UnitY, _podiumRotationSpeed * seconds);
        _podiumRotationSpeed *= MathF.Pow(FrictionFactor, seconds);
    }

    private void TurnBack()
    {
        var (degrees, elapsed, done) = _restore!.Value;
        elapsed = MathF.Min(elapsed + GameTime.SmoothDelta, RestoreDuration);
        var now = RestoreCurve.Evaluate(elapsed / RestoreDuration) * degrees;
        Transform.TurnLocal(Vector3.UnitY, done - now);
        _restore = elapsed < RestoreDuration ? (degrees, elapsed, now) : null;
    }

    /// <summary>Whether the pointer was pressed in the middle of the screen and released at the same place, however late.</summary>
    private bool WasTapped(PlatformInput input)
    {
        if (input.IsTouched && Input.PointerWentDown() && IsInZone(input.TouchPosition))
        {
            (_touchStartTime, _tapPlace) = (GameTime.RealNow, input.TouchPosition);
            return false;
        }
        if (input.IsTouched || _touchStartTime == 0) return false;
        _touchStartTime = 0;
        var distance = Vector2.Abs(input.TouchPosition - _tapPlace);
        return MathF.Max(distance.X, distance.Y) <= TapDetectRectSize / 2;
    }

    private bool IsInZone(Vector2 pixel)
    {
        var share = pixel / Window.Size;
        return share.X >= ActivateZoneMin.X && share.Y >= ActivateZoneMin.Y && share.X <= 1 - ActivateZoneMax.X && share.Y <= 1 - ActivateZoneMax.Y;
    }

    /// <summary>Whether the player has started to turn a resting platform, or has left it alone long enough.</summary>
    private bool HasHoldChanged(PlatformInput input)
    {
        var now = GameTime.UnscaledNow;
        if (input.IsTurning)
        {
            if (_touchStartTime != 0) return false;
            _touchStartTime = now;
            return _touchReleaseTime == 0;
        }
        if (_touchStartTime > 0 && MathF.Abs(_podiumRotationSpeed) < StillDegreesASecond)
        {
            (_touchStartTime, _touchReleaseTime) = (0, now);
            return false;
        }
        if (_touchReleaseTime == 0 || now - _touchReleaseTime <= RotateAlwaysRestorePositionDelay) return false;
        _touchReleaseTime = 0;
        return true;
    }
}
