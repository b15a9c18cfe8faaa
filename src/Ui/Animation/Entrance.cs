using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// For a part that comes and goes while its screen stands: it slides in from a side and fades away. What lies directly on a
/// screen's root is moved by the screen itself; such a part lies one level deeper.
/// </summary>
public sealed class Entrance : UiComponent
{
    private const float ShowSeconds = .32f, HideSeconds = .12f;

    private Vector2? _place;
    private UiGroup _group = null!;
    private double _since = double.NegativeInfinity;

    /// <summary>Where it comes from, in canvas units.</summary>
    [Authored] public Vector2 From { get; init; } = new(32, 0);

    /// <summary>Seconds after others that come in the same moment.</summary>
    [Authored] public float Delay { get; init; }

    public bool IsShown { get; private set; }

    /// <summary>While the screen is not seen itself, the part is there or gone at once.</summary>
    public void SetShown(bool isShown)
    {
        if (IsShown == isShown) return;
        IsShown = isShown;
        var isSeen = Object.Parent is { ActiveInHierarchy: true };
        _since = isSeen ? GameTime.UnscaledNow : double.NegativeInfinity;
        if (isShown || !isSeen) Object.SetActive(isShown);
        if (!isSeen) return;
        Move();
        if (!isShown) Release();
    }

    protected override void OnEnable() => Move();

    protected override void Update()
    {
        if (!double.IsNegativeInfinity(_since)) Move();
        else if (!IsShown) Object.SetActive(false);
    }

    private void Move()
    {
        _place ??= Rect.AnchoredPosition;
        _group ??= Object.GetOrAdd<UiGroup>();
        var time = (float)(GameTime.UnscaledNow - _since - (IsShown ? Delay : 0)) / (IsShown ? ShowSeconds : HideSeconds);
        if (time >= 1) _since = double.NegativeInfinity;
        var share = Ease.Out.At(Math.Clamp(time, 0, 1));
        (_group.Opacity, _group.CatchesPointer) = (IsShown ? share : 1 - share, IsShown);
        Rect.AnchoredPosition = _place.Value + (IsShown ? From * (1 - share) : Vector2.Zero);
    }

    /// <summary>Keys must not stay on what is going.</summary>
    private void Release()
    {
        var keys = Interface.Current;
        for (var place = keys.Selected?.Object; place is not null; place = place.Parent)
            if (place == Object) keys.Select(null);
    }
}
