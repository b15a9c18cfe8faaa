using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Selects a colour by hue and, if the sliders exist, saturation and brightness. All sliders range from 0 to 1.</summary>
public sealed class UIGradient : UiComponent
{
    private const float MinVisible = .05f, Vivid = .8f;

    private Color _current;

    [Authored] public required Slider Hue { get; set; }
    [Authored(Optional = true)] public Slider? Saturation { get; set; }
    [Authored(Optional = true)] public Slider? Brightness { get; set; }

    /// <summary>Gradient behind the saturation slider. Its second colour follows the other sliders.</summary>
    [Authored(Optional = true)] public Gradient? SaturationGradient { get; set; }
    [Authored(Optional = true)] public Gradient? BrightnessGradient { get; set; }

    /// <summary>Brightness of the gradients, and of the selected colour if there is no brightness slider.</summary>
    [Authored] public float MaxBrightness { get; set; } = 1;

    /// <summary>Raised when the selected colour has changed.</summary>
    public event Action<Color>? OnChangeColor;

    private float Saturated => Saturation?.Value ?? 1;

    /// <summary>Sets the sliders to a colour.</summary>
    public void Setup(Color color, bool notifyChanges)
    {
        if (color == _current) return;
        Show(color);
        if (notifyChanges) OnChangeColor.Fire(color);
    }

    /// <summary>Clears the colour, so that the next selection raises <see cref="OnChangeColor"/> in any case.</summary>
    public void Reset() => Show(default);

    protected override void OnWake()
    {
        Hue.SetAction(ChooseHue);
        Saturation?.SetAction(Choose);
        Brightness?.SetAction(Choose);
        PaintGradients();
    }

    /// <summary>Raises very low saturation and brightness, since a new hue would be invisible in white, grey and black.</summary>
    private void ChooseHue(float hue)
    {
        if (Saturation is { Value: < MinVisible }) Saturation.SetSilently(Vivid);
        if (Brightness is { Value: < MinVisible }) Brightness.SetSilently(Vivid);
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
