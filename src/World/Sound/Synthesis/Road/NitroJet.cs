using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>The sound of nitro: pressure that builds up and pulsates with the engine.</summary>
public sealed class NitroJet(CarSoundState car, uint seed = 7) : Signal
{
    private WhiteNoise _noise = new(seed);
    private Resonator _body = new(150, 1.6f), _throat = new(430, 2.2f), _hiss = new(5200, .8f), _weight = new(62, 1.3f);
    private OnePole _envelope = new(4.5f);
    private float _time, _target, _progress;

    public override void Set(string parameter, float value)
    {
        if (parameter == SoundParameters.Nitro) _target = Math.Clamp(value, 0, 1);
    }

    public override bool Render(Span<float> left, Span<float> right)
    {
        _progress += (_target - _progress) * .05f;
        var (swell, full) = (PistonEngine.Smooth(0, .7f, _time), PistonEngine.Smooth(0, .9f, _time));
        _body.Tune(150 + 130 * swell + 60 * _progress, 1.6f);
        _throat.Tune(430 + 520 * swell + 200 * _progress, 2.2f);
        _hiss.Tune(5200 - 1400 * swell, .8f);
        _weight.Tune(62 + 14 * _progress, 1.3f);
        var valve = .55f * MathF.Exp(-_time / .16f) + .09f;
        for (var i = 0; i < left.Length; i++)
        {
            var beat = Math.Abs(car.Engine[i]);
            left[i] = right[i] = .55f * _envelope.Low(1) * (2 * full * _body.Band(_noise.Next()) +
                .6f * full * (.6f + 1.6f * beat) * _throat.Band(_noise.Next()) +
                .25f * (valve + .12f * beat) * _hiss.Band(_noise.Next()) + 1.4f * full * _weight.Band(_noise.Next()));
        }
        _time += Mixer.BlockSeconds;
        car.Nitro = swell;
        return true;
    }
}
