using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Shows and hides a part of a screen while the screen stays open: it slides in and fades out. Must not be a direct child
/// of the screen's root, whose children are animated by the screen itself.
/// </summary>
public sealed class Entrance : UiComponent
{
    private const float ShowSeconds = .32f, HideSeconds = .12f;

    private Vector2? _place;
    private UiGroup _group = null!;
    private double _startTime = double.NegativeInfinity;

    /// <summary>Where it slides in from, as an offset in canvas units.</summary>
    [Authored] public Vector2 From { get; init; } = new(32, 0);

    /// <summary>Seconds to wait, to appear after other parts.</summary>
    [Authored] public float Delay { get; init; }

    public bool IsShown { get; private set; }

    /// <summary>Shows or hides the part, without an animation while the screen itself is hidden.</summary>
    public void SetShown(bool isShown)
    {
        if (IsShown == isShown) return;
        IsShown = isShown;
        var isVisible = Object.Parent is { ActiveInHierarchy: true };
        _startTime = isVisible ? GameTime.UnscaledNow : double.NegativeInfinity;
        if (isShown || !isVisible) Object.SetActive(isShown);
        if (!isVisible) return;
        Move();
        if (!isShown) ClearFocus();
    }

    protected override void OnEnable() => Move();

    protected override void Update()
    {
        if (!double.IsNegativeInfinity(_startTime)) Move();
        else if (!IsShown) Object.SetActive(false);
    }

    private void Move()
    {
        _place ??= Rect.AnchoredPosition;
        _group ??= Object.GetOrAdd<UiGroup>();
        var time = (float)(GameTime.UnscaledNow - _startTime - (IsShown ? Delay : 0)) / (IsShown ? ShowSeconds : HideSeconds);
        if (time >= 1) _startTime = double.NegativeInfinity;
        var share = Ease.Out.At(Math.Clamp(time, 0, 1));
        (_group.Opacity, _group.CatchesPointer) = (IsShown ? share : 1 - share, IsShown);
        Rect.AnchoredPosition = _place.Value + (IsShown ? From * (1 - share) : Vector2.Zero);
    }

    /// <summary>Removes the keyboard focus from a part that is being hidden.</summary>
    private void ClearFocus()
    {
        var keys = UserInterface.Current;
        for (var place = keys.Selected?.Object; place is not null; place = place.Parent)
            if (place == Object) keys.Select(null);
    }
}
