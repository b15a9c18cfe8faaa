using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Tyres that slide: rubber sticks and slips, water only hisses.</summary>
public sealed class TyreNoise(uint seed = 3) : Signal
{
    private const int Steps = 32;

    private WhiteNoise _noise = new(seed);
    private Drift _driftA = new(-.8f, .8f, .17f), _driftB = new(-.8f, .8f, .17f), _driftC = new(-.8f, .8f, .17f);
    private OnePole _jump = new(10), _jitter = new(154), _follow = new(15), _wetFollow = new(2), _top = new(6100);
    private Resonator _squealA = new(700, 12), _squealB = new(1000, 11), _squealC = new(1500, 9), _rumble = new(230, .8f), _hiss = new(4200, .7f);
    private float _skid, _speed = 80, _wet, _jumpTarget, _sawA, _sawB, _pitch = 700, _wanderA, _wanderB;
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
        _top.Tune(isBurnout ? 4200 : 6100);
        for (var i = 0; i < left.Length; i++)
        {
            if (i % Steps == 0) Wander(isBurnout);
            var wet = _wetFollow.Low(_wet);
            var jitter = _jitter.Low(_noise.Next());
            float stepA = .5f * _pitch * (1 + .05f * _wanderA + .55f * jitter) / Mixer.SampleRate;
            float stepB = .5155f * _pitch * (1 + .05f * _wanderB + .45f * jitter) / Mixer.SampleRate;
            var x = .16f * (Saw.Next(ref _sawA, stepA) + Saw.Next(ref _sawB, stepB)) * (1 - wet) + _noise.Next() * (.35f + .3f * wet);
            var squeal = (_squealA.Band(x) + .8f * _squealB.Band(x) + .55f * _squealC.Band(x)) * (1 - .75f * wet);
            var rumble = _rumble.Low(_noise.Next());
            var hiss = _hiss.Band(_noise.Next());
            var y = isBurnout ? 1.3f * squeal + 2.6f * rumble + .28f * hiss : 2.2f * squeal + .8f * rumble + (.12f + .6f * wet) * hiss;
            y *= _follow.Low(_skid);
            left[i] = right[i] = _top.Low(.6f * y / MathF.Sqrt(1 + 1.6f * y * y));
        }
        return true;
    }

    private void Wander(bool isBurnout)
    {
        if (_noise.Share() < Steps / (.15f * Mixer.SampleRate)) _jumpTarget = 1.2f * _noise.Next();
        var jump = 0f;
        for (var i = 0; i < Steps; i++) jump = _jump.Low(_jumpTarget);
        (_wanderA, _wanderB) = (_driftA.Next(ref _noise, Steps) + jump, _driftB.Next(ref _noise, Steps) + jump);
        var wanderC = _driftC.Next(ref _noise, Steps) + jump;
        _pitch = (isBurnout ? 560 : 690) + 1.3f * Math.Min(_speed, 160) + 130 * _skid;
        _squealA.Tune(_pitch * (1 + .1f * _wanderA), isBurnout ? 7 : 12);
        _squealB.Tune(1.47f * _pitch * (1 + .1f * _wanderB), isBurnout ? 6 : 11);
        _squealC.Tune(2.13f * _pitch * (1 + .12f * wanderC), isBurnout ? 5 : 9);
        if (isBurnout) _rumble.Tune(150 + 60 * _wanderB, .8f);
        else _rumble.Tune(230, .8f);
        _hiss.Tune(isBurnout ? 3300 : 4200, .7f);
    }
}
