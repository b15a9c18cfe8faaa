using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Darkens the scene behind a screen full of pictures. All such screens share one overlay, so that the scene does not flash up
/// between two of them.
/// </summary>
public sealed class DarkBackground : UiComponent
{
    private DarkBackgroundOverlay? _overlay;

    protected override void OnEnable()
    {
        _overlay = Object.Parent is { } screens ? DarkBackgroundOverlay.GetOrCreate(screens) : null;
        _overlay?.Begin();
    }

    protected override void OnDisable() => _overlay?.End();
}

/// <summary>The overlay below all screens. It stays for a moment after the last screen that uses it has closed.</summary>
internal sealed class DarkBackgroundOverlay : UiComponent
{
    private const string Title = "night over the scene";
    private const float FadeSeconds = .2f, StaysSeconds = .35f;

    private int _screens;
    private float _left;

    [Authored] public required UiGroup Group { get; init; }

    public static DarkBackgroundOverlay GetOrCreate(SceneObject screens)
    {
        if (screens.Find(Title) is { } known) return known.Get<DarkBackgroundOverlay>()!;
        UiGroup group = new() { Opacity = 0 };
        SceneObject overlay = new(Title)
        {
            Place.Fill(), group, new DarkBackgroundOverlay { Group = group },
            new SceneObject("veil") { new Gradient { IsUpright = true, First = Style.Night.WithAlpha(.95f), Second = Style.Night.WithAlpha(.82f) } },
        };
        screens.Add(overlay);
        overlay.Transform.MoveToFirst();
        return overlay.Get<DarkBackgroundOverlay>()!;
    }

    public void Begin() => _screens++;

    public void End()
    {
        _screens--;
        _left = StaysSeconds;
    }

    protected override void LateUpdate()
    {
        var seconds = GameTime.UnscaledDelta;
        if (_screens == 0 && (_left -= seconds) > 0) return;
        Group.Opacity = Math.Clamp(Group.Opacity + (_screens > 0 ? seconds : -seconds) / FadeSeconds, 0, 1);
    }
}
