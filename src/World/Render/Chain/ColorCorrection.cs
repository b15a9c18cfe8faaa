/*
 * Holds sets of colour adjustments and fades from one set to another over time. The blender
 * expects one call per frame with the wanted settings: it rests on _blendFrom while _blendTo is
 * null, and otherwise advances _time until the duration has passed. It writes only to its own two
 * objects and returns one of them, so a result is valid until the next call.
 */
using Vantra;

namespace QVX.Render;

/// <summary>The colours of a location, shared by everything that refers to them.</summary>
public sealed record ColorCorrectionAsset(ColorCorrectionSettings Settings);

public sealed class ColorCorrectionSettings
{
    private static readonly Color Grey = new(.5f, .5f, .5f);

    public float Saturation { get; set; } = 1;
    public float Brightness { get; set; }
    public float Contrast { get; set; }
    public Color ShadowColor { get; set; } = Grey;
    public Color HighlightColor { get; set; } = Grey;
    public float SplitToningBalance { get; set; } = .5f;

    /// <summary>
    /// With equal ends and factor 0, Lerp yields the source's own values. A new property must be
    /// added to Lerp and to IsEqual, or it is neither copied nor noticed as a change.
    /// </summary>
    public void CopyFrom(ColorCorrectionSettings source) => Lerp(source, source, 0);

    public bool IsEqual(ColorCorrectionSettings other) =>
        Saturation == other.Saturation && Brightness == other.Brightness && Contrast == other.Contrast &&
        ShadowColor.Equals(other.ShadowColor) && HighlightColor.Equals(other.HighlightColor) &&
        SplitToningBalance == other.SplitToningBalance;

    /// <summary>Sets this instance to the interpolation of two others.</summary>
    public void Lerp(ColorCorrectionSettings from, ColorCorrectionSettings to, float t)
    {
        Saturation = Maths.Lerp(from.Saturation, to.Saturation, t);
        Brightness = Maths.Lerp(from.Brightness, to.Brightness, t);
        Contrast = Maths.Lerp(from.Contrast, to.Contrast, t);
        ShadowColor = Color.Lerp(from.ShadowColor, to.ShadowColor, t);
        HighlightColor = Color.Lerp(from.HighlightColor, to.HighlightColor, t);
        SplitToningBalance = Maths.Lerp(from.SplitToningBalance, to.SplitToningBalance, t);
    }
}

/// <summary>Blends from the colours of one location to those of the next, also if the target changes during a blend.</summary>
public sealed class ColorCorrectionBlender
{
    private readonly ColorCorrectionSettings _blendFrom = new(), _output = new();
    private ColorCorrectionSettings? _blendTo;
    private float _time;

    public ColorCorrectionBlender(ColorCorrectionSettings defaultSettings) => _blendFrom.CopyFrom(defaultSettings);

    /// <returns>The settings for this frame.</returns>
    public ColorCorrectionSettings Blend(ColorCorrectionSettings settings, float deltaTime, float duration)
    {
        if (_blendTo is null)
        {
            // The call that notices a new target still returns the old colours, and _time is 0
            // here. With a duration of .2 and frames of .05, the next call mixes in a quarter of
            // the target.
            if (!_blendFrom.IsEqual(settings)) _blendTo = settings;
            return _blendFrom;
        }
        if (_blendTo != settings)
        {
            // Makes the mix reached so far the new start, so that the colours don't jump: a change
            // at .1 of .2 continues from the halfway mix.
            _output.Lerp(_blendFrom, _blendTo, duration > 0 ? _time / duration : 1);
            _blendFrom.CopyFrom(_output);
            (_blendTo, _time) = (settings, 0);
            return _blendFrom;
        }
        _time += deltaTime;
        // With a duration of 0, this branch is reached only if no time has passed; the factor 1
        // then avoids 0 / 0.
        if (_time <= duration)
        {
            _output.Lerp(_blendFrom, settings, duration > 0 ? _time / duration : 1);
            return _output;
        }
        _blendFrom.CopyFrom(settings);
        (_blendTo, _time) = (null, 0);
        return _blendFrom;
    }
}
