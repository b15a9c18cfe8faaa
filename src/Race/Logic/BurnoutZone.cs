namespace QVX.Race;

/// <summary>The range of engine speeds that heats the tyres. As they get hotter, it narrows and moves up towards the limiter.</summary>
/// <param name="launch">The revs of a launch.</param>
/// <param name="scale">The revs at the end of the tachometer.</param>
/// <param name="minSize">The zone's share of the scale with hot tyres; <paramref name="maxSize"/> with cold ones.</param>
public readonly struct BurnoutZone(float launch, float limiter, float scale, float minSize, float maxSize)
{
    private readonly float _lowest = (launch + .1f * limiter) / scale + maxSize;

    /// <param name="heat">0 to 1.</param>
    public float GetWidth(float heat) => scale * (maxSize - (maxSize - minSize) * heat);

    /// <summary>Returns the upper end of the zone.</summary>
    /// <inheritdoc cref="GetWidth"/>
    public float GetTop(float heat) => scale * (_lowest + (limiter / scale - _lowest) * heat);
}
