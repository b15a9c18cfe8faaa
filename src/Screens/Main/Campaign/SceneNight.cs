using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// On a screen full of pictures: the scene behind it is no more than a glimmer. The night belongs to all such screens, so that
/// the scene does not flash up on the way from one to the next.
/// </summary>
public sealed class InTheNight : UiComponent
{
    private SceneNight? _night;

    protected override void OnEnable()
    {
        _night = Object.Parent is { } screens ? SceneNight.Below(screens) : null;
        _night?.Begin();
    }

    protected override void OnDisable() => _night?.End();
}

/// <summary>Below all screens, while one of them asks for it, and a moment longer.</summary>
internal sealed class SceneNight : UiComponent
{
    private const string Title = "night over the scene";
    private const float FadeSeconds = .2f, StaysSeconds = .35f;

    private int _screens;
    private float _left;

    [Authored] public required UiGroup Group { get; init; }

    public static SceneNight Below(SceneObject screens)
    {
        if (screens.Find(Title) is { } known) return known.Get<SceneNight>()!;
        UiGroup group = new() { Opacity = 0 };
        SceneObject night = new(Title)
        {
            Place.Fill(), group, new SceneNight { Group = group },
            new SceneObject("veil") { new Gradient { IsUpright = true, First = Style.Night.WithAlpha(.95f), Second = Style.Night.WithAlpha(.82f) } },
        };
        screens.Add(night);
        night.Transform.MoveToFirst();
        return night.Get<SceneNight>()!;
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
