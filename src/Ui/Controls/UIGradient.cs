using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Chooses a colour by hue and, where they are there, saturation and brightness. The sliders run from 0 to 1.</summary>
public sealed class UIGradient : UiComponent
{
    private const float Faint = .05f, Strong = .8f;

    private Color _current;

    [Authored] public required Slider Hue { get; set; }
    [Authored(Optional = true)] public Slider? Saturation { get; set; }
    [Authored(Optional = true)] public Slider? Brightness { get; set; }

    /// <summary>Behind their sliders: their second colour shows where they lead.</summary>
    [Authored(Optional = true)] public Gradient? SaturationGradient { get; set; }
    [Authored(Optional = true)] public Gradient? BrightnessGradient { get; set; }

    /// <summary>Of all colours when there is no slider for it, and of the gradients.</summary>
    [Authored] public float MaxBrightness { get; set; } = 1;

    /// <summary>Another colour was chosen.</summary>
    public event Action<Color>? OnChangeColor;

    private float Saturated => Saturation?.Value ?? 1;

    /// <summary>Shows a colour.</summary>
    public void Setup(Color color, bool notifyChanges)
    {
        if (color == _current) return;
        Show(color);
        if (notifyChanges) OnChangeColor.Fire(color);
    }

    /// <summary>No colour: the next one counts as new whatever it is.</summary>
    public void Reset() => Show(default);

    protected override void OnWake()
    {
        Hue.SetAction(ChooseHue);
        Saturation?.SetAction(Choose);
        Brightness?.SetAction(Choose);
        PaintGradients();
    }

    /// <summary>White, grey and black have no hue: who asks for one sees it.</summary>
    private void ChooseHue(float hue)
    {
        if (Saturation is { Value: < Faint }) Saturation.SetSilently(Strong);
        if (Brightness is { Value: < Faint }) Brightness.SetSilently(Strong);
        Choose(hue);
    }

    private void Choose(float _)
    {
        PaintGradients();
        var color = Color.FromHsv(Hue.Value, Saturated, Brightness?.Value ?? MaxBrightness);
        if (color == _current) return;
        _current = color;
        OnChangeColor.Fire(color);
    }

    private void Show(Color color)
    {
        _current = color;
        var (hue, saturation, value) = color.ToHsv();
        Hue.SetSilently(hue);
        Saturation?.SetSilently(saturation);
        Brightness?.SetSilently(value);
        PaintGradients();
    }

    private void PaintGradients()
    {
        if (SaturationGradient is { } saturation) saturation.Second = Color.FromHsv(Hue.Value, 1, MaxBrightness);
        if (BrightnessGradient is { } brightness) brightness.Second = Color.FromHsv(Hue.Value, Saturated, MaxBrightness);
    }
}
