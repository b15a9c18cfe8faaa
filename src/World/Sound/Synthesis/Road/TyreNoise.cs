using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>The sound of two sliding tyres, each with its own pitch: dry rubber squeals, wet rubber only hisses.</summary>
public sealed class TyreNoise(uint seed = 3) : Signal
{
    private const int Steps = 32;

    /// <summary>Pitch of the second tyre relative to the first.</summary>
    private const float OtherTyre = 1.19f;

    private WhiteNoise _noise = new(seed);
    private Drift _driftA = new(-.8f, .8f, .17f), _driftB = new(-.8f, .8f, .17f), _grip = new(.55f, 1.25f, .09f), _hops = new(9, 15, .6f);
    private OnePole _jumpA = new(10 * Steps), _jumpB = new(10 * Steps), _grown = new(40), _jitter = new(154), _follow = new(15), _wetFollow = new(2), _top = new(3600);
    private Resonator _squealA = new(700, 10), _squealB = new(1000, 11), _squealC = new(1500, 9), _rumble = new(230, .8f), _hiss = new(4200, .7f);
    private float _skid, _speed = 80, _wet, _jumpTargetA, _jumpTargetB, _sawA, _sawB, _pitch = 700, _wanderA, _wanderB, _strength = 1, _hop;
    private bool _isBurnout;

    public override void Set(string parameter, float value)
    {
        switch (parameter)
        {
            case SoundParameters.Skid: _skid = Math.Clamp(value, 0, 1); break;
            case SoundParameters.Speed: _speed = value; break;
            case SoundParameters.Rain: _wet = .05f + .7f * value; break;
            case SoundParameters.Burnout: _isBurnout = value > 0; break;
        }
    }

    public override bool Render(Span<float> left, Span<float> right)
    {
        var isBurnout = _isBurnout;
        for (var i = 0; i < left.Length; i++)
        {
            if (i % Steps == 0) Wander(isBurnout);
            var wet = _wetFollow.Low(_wet);
            var jitter = _jitter.Low(_noise.Next());
            float stepA = .5f * _pitch * (1 + .05f * _wanderA + .55f * jitter) / Mixer.SampleRate;
            float stepB = .5f * OtherTyre * _pitch * (1 + .05f * _wanderB + .45f * jitter) / Mixer.SampleRate;
            var x = .16f * (Saw.Next(ref _sawA, stepA) + Saw.Next(ref _sawB, stepB)) * (1 - wet) + _noise.Next() * (.35f + .3f * wet);
            var squeal = (_squealA.Band(x) + .8f * _squealB.Band(x) + .55f * _squealC.Band(x)) * (1 - .75f * wet) * _grown.Low(_strength);
            var rumble = _rumble.Low(_noise.Next());
            var hiss = _hiss.Band(_noise.Next());
            var y = 2.4f * squeal + (isBurnout ? .9f * rumble + .14f * hiss : .2f * rumble + (.06f + .6f * wet) * hiss);
            y *= _follow.Low(_skid);
            left[i] = right[i] = _top.Low(.6f * y / MathF.Sqrt(1 + 1.6f * y * y));
        }
        return true;
    }

    private void Wander(bool isBurnout)
    {
        _wanderA = _driftA.Next(ref _noise, Steps) + Jump(ref _jumpA, ref _jumpTargetA, .15f);
        _wanderB = _driftB.Next(ref _noise, Steps) + Jump(ref _jumpB, ref _jumpTargetB, .22f);
        _strength = _grip.Next(ref _noise, Steps);
        if (isBurnout)
        {
            // A wheel that spins on the spot hops.
            _hop += _hops.Next(ref _noise, Steps) * Steps / Mixer.SampleRate;
            _hop -= (int)_hop;
            _strength *= .85f + .45f * Sine.Of(_hop);
        }
        _pitch = (isBurnout ? 560 : 690) + 1.3f * Math.Min(_speed, 160) + 130 * _skid;
        _squealA.Tune(_pitch * (1 + .1f * _wanderA), isBurnout ? 7 : 10);
        _squealB.Tune(OtherTyre * _pitch * (1 + .1f * _wanderB), isBurnout ? 6 : 11);
        _squealC.Tune(2 * _pitch * (1 + .1f * _wanderA), isBurnout ? 5 : 9);
        if (isBurnout) _rumble.Tune(150 + 60 * _wanderB, .8f);
        else _rumble.Tune(230, .8f);
        _hiss.Tune(isBurnout ? 3300 : 4200, .7f);
    }

    /// <summary>Returns a pitch that jumps at random times, when the rubber slips and grips again.</summary>
    private float Jump(ref OnePole glide, ref float target, float seconds)
    {
        if (_noise.Share() < Steps / (seconds * Mixer.SampleRate)) target = 1.2f * _noise.Next();
        return glide.Low(target);
    }
}
