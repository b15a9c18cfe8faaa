using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Slides and fades a part of the HUD in from its edge, and out again.</summary>
public sealed class SlideFade : UiComponent
{
    public const float HideSeconds = .16f;

    private const float ShowSeconds = .32f;

    private Vector2 _restPosition;
    private double _startedAt = double.NegativeInfinity;

    [Authored] public required UiGroup Group { get; set; }

    /// <summary>Where it comes from, in canvas units.</summary>
    [Authored] public Vector2 From { get; set; } = new(0, -32);

    public bool IsShown { get; private set; }

    public void Show() => Begin(true);
    public void Hide() => Begin(false);

    protected override void OnWake() => _restPosition = Rect.AnchoredPosition;

    protected override void Update()
    {
        var time = (float)(GameTime.UnscaledNow - _startedAt) / (IsShown ? ShowSeconds : HideSeconds);
        var distance = IsShown ? 1 - Ease.Out.At(time) : Ease.In.At(time) * .5f;
        Group.Opacity = IsShown ? Ease.Out.At(time) : 1 - Ease.In.At(time);
        Rect.AnchoredPosition = _restPosition + From * distance;
    }

    private void Begin(bool isShown) => (IsShown, _startedAt) = (isShown, GameTime.UnscaledNow);
}
