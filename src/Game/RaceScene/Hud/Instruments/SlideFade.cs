using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Brings a part of the HUD in from its edge and takes it away again.</summary>
public sealed class SlideFade : UiComponent
{
    public const float HideSeconds = .16f;

    private const float ShowSeconds = .32f;

    private Vector2 _place;
    private double _since = double.NegativeInfinity;

    [Authored] public required UiGroup Group { get; set; }

    /// <summary>Where it comes from, in canvas units.</summary>
    [Authored] public Vector2 From { get; set; } = new(0, -32);

    public bool IsShown { get; private set; }

    public void Show() => Begin(true);
    public void Hide() => Begin(false);

    protected override void OnWake() => _place = Rect.AnchoredPosition;

    protected override void Update()
    {
        var time = (float)(GameTime.UnscaledNow - _since) / (IsShown ? ShowSeconds : HideSeconds);
        var way = IsShown ? 1 - Ease.Out.At(time) : Ease.In.At(time) * .5f;
        Group.Opacity = IsShown ? Ease.Out.At(time) : 1 - Ease.In.At(time);
        Rect.AnchoredPosition = _place + From * way;
    }

    private void Begin(bool isShown) => (IsShown, _since) = (isShown, GameTime.UnscaledNow);
}
