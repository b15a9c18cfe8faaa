using FixMath;

namespace Vyro.Internal;

/// <summary>The engine's full-throttle torque over its speed, linear between samples. Nitro adds the same torque to all samples.</summary>
/// <param name="changed">Called after every change of the curve.</param>
public sealed class TorqueRpmCurve(Action changed)
{
    private const float MaxSampleRpm = 4000;
    private const float MaxSampleTorque = 370;

    private readonly List<Sample> _samples = [];
    private Sample _maxSample = new((Fix64)MaxSampleRpm, (Fix64)MaxSampleTorque);

    public Fix64 MaxTorque => _maxSample.Torque;
    public Fix64 MaxRpm => _maxSample.Rpm;

    /// <summary>Appends the default curve.</summary>
    public void Set() => AddSamples(GetDefaultSamples(MaxSampleRpm, MaxSampleTorque));

    public void Set(CarDesc.Engine data)
    {
        _samples.Clear();
        AddSamples(GetCurveSamples(data));
    }

    public static CarDesc.TorqueCurveSample[] GetCurveSamples(CarDesc.Engine data) =>
        data.torqueCurveSamples is { Length: > 0 } samples
            ? samples
            : GetDefaultSamples(data.maxTorqueRPM, data.maxTorque);

    /// <summary>Returns a curve derived from its peak, which should lie between 2000 and 8000 rpm.</summary>
    public static CarDesc.TorqueCurveSample[] GetDefaultSamples(float maxRpm, float maxTorque) =>
    [
        new() { rpm = 1000, torque = maxTorque * 0.35f },
        new() { rpm = 2000, torque = maxTorque * 0.6f },
        new() { rpm = maxRpm, torque = maxTorque },
        new() { rpm = 8000, torque = maxTorque * 0.7f },
    ];

    public void AddSamples(IEnumerable<CarDesc.TorqueCurveSample> samples)
    {
        foreach (CarDesc.TorqueCurveSample sample in samples)
            _samples.Add(new Sample((Fix64)sample.rpm, (Fix64)sample.torque));
        FinalizeCurve();
    }

    public void SetTorqueOffset(Fix64 offset)
    {
        foreach (Sample sample in _samples)
            sample.TorqueOffset = offset;
        FinalizeCurve();
    }

    public void FinalizeCurve()
    {
        _maxSample = _samples[0];
        foreach (Sample sample in _samples)
        {
            if (sample.Torque > _maxSample.Torque)
                _maxSample = sample;
        }
        changed();
    }

    /// <summary>
    /// Returns the torque at a speed. It is constant below the first sample;
    /// above the last one, the last slope continues down to 0.
    /// </summary>
    public Fix64 GetMaxTorqueAt(Fix64 rpm)
    {
        if (_samples.Count == 0)
            return Fix64.Zero;
        if (_samples.Count == 1)
            return _samples[0].Torque;

        int upper = 1;
        while (upper < _samples.Count - 1 && _samples[upper].Rpm <= rpm)
            upper++;
        Sample from = _samples[upper - 1], to = _samples[upper];

        Fix64 torque = from.Torque;
        // If its peak lies at 8000 rpm, the default curve ends with two samples at the same speed.
        if (rpm >= from.Rpm && to.Rpm != from.Rpm)
            torque += (rpm - from.Rpm) * (to.Torque - torque) / (to.Rpm - from.Rpm);
        return Fix64.Max(torque, Fix64.Zero);
    }

    private sealed class Sample(Fix64 rpm, Fix64 torque)
    {
        public Fix64 Rpm => rpm;
        public Fix64 TorqueOffset { get; set; }
        public Fix64 Torque => torque + TorqueOffset;
    }
}
