using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>An electric motor: a group of tones that rises with the speed. It has no flames, no crackle and no blow-off.</summary>
public sealed class ElectricMotor : Signal
{
    private const float Rate = Mixer.SampleRate;

    private readonly EngineTone _tone;
    private readonly CarSoundState _car;
    private readonly float[] _phases, _secondPhases;
    private readonly OnePole[] _wander, _drift;
    private EngineInput _feed;
    private WhiteNoise _noise;
    private float _switching, _half;
    private OnePole _air = new(1400), _lowPass = new(5200), _highPass = new(25);
    private Resonator _rumble = new(70, .9f), _formant1, _formant2, _formant3 = new(2100, 1.8f);

    public ElectricMotor(EngineTone tone, CarSoundState car, uint seed = 1)
    {
        (_tone, _car, _noise) = (tone, car, new(seed));
        _feed = new(tone.Idle, tone.Limit);
        (_phases, _secondPhases) = (new float[tone.MotorOrders.Length], new float[tone.MotorOrders.Length]);
        _wander = [.. tone.MotorOrders.Select(_ => new OnePole(12))];
        _drift = [.. tone.MotorOrders.Select(_ => new OnePole(1.5f))];
        (_formant1, _formant2) = (new(tone.Formant1Hz, 1.4f), new(tone.Formant2Hz, 1.6f));
    }

    public override void Set(string parameter, float value) => _feed.Set(parameter, value);

    public override bool Render(Span<float> left, Span<float> right)
    {
        _feed.Next();
        var load = _feed.Load;
        var revs = _feed.Rpm / _feed.Limit;
        var envelope = .16f + .84f * load + .5f * _tone.IdleGain * PistonEngine.Smooth(.3f, .05f, revs);
        var level = .5f * _tone.Gain * (1 - .38f * load * PistonEngine.Smooth(.95f, .40f, revs));
        var turn = (1800 + .8f * _feed.Rpm) / 60 / Rate;
        for (var i = 0; i < left.Length; i++)
        {
            var sum = SumTones(turn);
            _half += .5f * turn;
            _half -= (int)_half;
            _switching += (8000 + 240 * Sine.Of(_half)) / Rate;
            _switching -= (int)_switching;
            var x = sum * envelope * (.45f + .75f * revs) + .02f * envelope * Sine.Of(_switching) +
                .35f * revs * load * _air.Low(_noise.Next()) * (1 + .5f * sum) +
                .9f * _rumble.Band(_noise.Next()) * (.1f + .7f * load) * (.4f + revs);
            x += _formant1.Band(x) + .9f * _formant2.Band(x) + .4f * _formant3.Band(x);
            x = _lowPass.Low(x) * (.75f + .45f * load);
            x += .15f * x * x;
            left[i] = right[i] = _car.Engine[i] = _highPass.High(x / MathF.Sqrt(1 + .5f * x * x)) * level;
        }
        return true;
    }

    /// <summary>
    /// Returns the sum of all tones. Each is doubled with a slight detuning that varies, because a constant one would beat like a
    /// tremolo.
    /// </summary>
    private float SumTones(float turn)
    {
        var sum = 0f;
        for (var i = 0; i < _phases.Length; i++)
        {
            var step = _tone.MotorOrders[i] * turn * (1 + .02f * _wander[i].Low(_noise.Next()));
            _phases[i] += step;
            _phases[i] -= (int)_phases[i];
            _secondPhases[i] += step * (1 + .12f * _drift[i].Low(_noise.Next()));
            _secondPhases[i] -= (int)_secondPhases[i];
            sum += _tone.MotorStrengths[i] * (Sine.Of(_phases[i]) + .7f * Sine.Of(_secondPhases[i]));
        }
        return sum;
    }
}
