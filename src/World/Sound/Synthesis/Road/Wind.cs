using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>The sound of the air around the car, and of rain on it.</summary>
public sealed class Wind(uint seed = 5) : Signal
{
    private WhiteNoise _noise = new(seed);
    private Drift _gust = new(-1, 1, .4f);
    private OnePole _pink = new(390);
    private Resonator _low = new(90, .6f), _high = new(700, .8f), _drops = new(3600, .6f);
    private float _target, _speed, _rainTarget = .1f, _rain = .1f;

    public override void Set(string parameter, float value)
    {
        if (parameter == SoundParameters.Speed) _target = value / 200;
        if (parameter == SoundParameters.Rain) _rainTarget = .1f + .9f * value;
    }

    public override bool Render(Span<float> left, Span<float> right)
    {
        _speed += (_target - _speed) * .03f;
        _rain += (_rainTarget - _rain) * .002f;
        var v = _speed;
        _low.Tune(90 + 520 * v, .6f);
        _high.Tune(700 + 1900 * v, .8f);
        _drops.Tune(3600 + 1200 * v, .6f);
        var (low, high) = (MathF.Pow(v, 1.7f), .1f * MathF.Pow(v, 2.7f));
        var drops = .22f * _rain * PistonEngine.Smooth(.02f, .6f, v);
        for (var i = 0; i < left.Length; i++)
        {
            var gust = _gust.Next(ref _noise);
            left[i] = right[i] = .55f * (_low.Low(3 * _pink.Low(_noise.Next())) * (2 + 1.1f * gust) * low +
                high * _high.Band(_noise.Next()) * (1 + .7f * gust) + drops * _drops.Band(_noise.Next()));
        }
        return true;
    }
}
