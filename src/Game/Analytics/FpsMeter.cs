using QVX;
using Vantra;

namespace Common;

/// <summary>Measures the frame rate.</summary>
public sealed class FpsMeter : IUpdater
{
    public const int AverageSamples = 200;

    private readonly float[] _averageFpsSamples = new float[AverageSamples];
    private readonly int _timeToResetMinMaxFps = 5;
    private int _avgFpsSamplesCount, _indexSample;
    private float _timeToResetMinFpsPassed, _timeToResetMaxFpsPassed;

    public static float CurrentFps => Measured.Current;
    public static float AvgFps => Measured.Average;

    /// <summary>Of the last seconds.</summary>
    public static float MinFps => Measured.Min;

    /// <inheritdoc cref="MinFps"/>
    public static float MaxFps => Measured.Max;

    private sealed class Rates
    {
        public float Current, Average, Min, Max;
    }

    private static Rates Measured => GameLoop.Current.Part<Rates>();

    public void Update() => Measure(GameTime.UnscaledDelta);

    internal void Measure(float seconds)
    {
        if (seconds <= 0) return; // two frames at the same time would count as infinitely many a second
        _timeToResetMinFpsPassed += seconds;
        _timeToResetMaxFpsPassed += seconds;

        var rates = Measured;
        rates.Current = 1 / seconds;
        _averageFpsSamples[_indexSample] = rates.Current;
        _indexSample = (_indexSample + 1) % AverageSamples;
        _avgFpsSamplesCount = Math.Min(_avgFpsSamplesCount + 1, AverageSamples);
        rates.Average = _averageFpsSamples.AsSpan(0, _avgFpsSamplesCount).Sum() / _avgFpsSamplesCount;

        // Also if equal: another meter may have set the extreme in this frame.
        if (rates.Current <= rates.Min || rates.Min <= 0 || _timeToResetMinFpsPassed > _timeToResetMinMaxFps)
            (rates.Min, _timeToResetMinFpsPassed) = (rates.Current, 0);
        if (rates.Current >= rates.Max || rates.Max <= 0 || _timeToResetMaxFpsPassed > _timeToResetMinMaxFps)
            (rates.Max, _timeToResetMaxFpsPassed) = (rates.Current, 0);
    }
}

file static class Samples
{
    public static float Sum(this Span<float> samples)
    {
        var sum = 0f;
        foreach (var sample in samples) sum += sample;
        return sum;
    }
}
