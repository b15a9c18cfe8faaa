using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>
/// Synthesises a piston engine sample by sample: every cylinder sends a pulse of pressure through two pipes. Changes of speed and load,
/// and ignition cuts, take effect at once, because nothing is recorded.
/// </summary>
public sealed class PistonEngine : Signal
{
    private const float Rate = Mixer.SampleRate;
    private const int PulseSteps = 128, PulseEnd = 12;

    /// <summary>Variation of a cylinder's ignition from turn to turn: a twentieth of a millisecond.</summary>
    private const float LateSamples = .00005f * Rate;

    // Random but constant, so that a car always sounds the same.
    private static readonly float[] HeaderLengths = [.10f, .80f, .35f, 1, .55f, .20f, .90f, .45f, .70f, .05f, .60f, .25f, .95f, .40f, .75f, .15f];
    private static readonly float[] Strengths = [.6f, -1, .3f, .9f, -.5f, -.2f, 1, -.8f, .1f, .7f, -.9f, .4f, -.3f, .8f, -.6f, .2f];

    /// <summary>The decay of a pulse: exponential, but reaching zero.</summary>
    private static readonly float[] Decay = [.. Enumerable.Range(0, PulseEnd * PulseSteps + 2).Select(i =>
    {
        var r = (float)i / PulseSteps;
        var rest = Math.Max(0, 1 - r / PulseEnd);
        return MathF.Exp(-r) * rest * rest;
    })];

    private readonly EngineTone _tone;
    private readonly CarSoundState _car;
    private readonly Cylinder[] _cylinders;
    private readonly float _intakeNoise;
    private readonly ExhaustBank _bank0, _bank1;
    private EngineInput _feed;
    private WhiteNoise _noise;

    private float _rpm, _load, _crank, _limiterPhase, _bark = 1, _tick, _pop, _firing = 1, _spool, _push;
    private float _gearPhase, _superPhase, _turboPhase, _turboPhase2;
    private int _burst;
    private bool _wasCut;

    private OnePole _wobble = new(7), _noiseLowPass = new(6500), _noiseHighPass = new(900), _muffler, _presence = new(600), _bodyHighPass = new(30);
    private OnePole _intakeHighPass = new(60), _highPass = new(22), _air = new(1500), _sideAir = new(1500);
    private Drift _breath = new(-1, 1, .1f), _stir = new(-1, 1, .13f);
    private Resonator _formant1, _formant2, _body, _intake, _intakeHigh, _valves = new(2300, 5), _valvesHigh = new(4300, 4);

    private struct Cylinder
    {
        public float Fires, Header, Strength, Phase, Amplitude;

        /// <summary>Samples by which this turn's pulse is late.</summary>
        public float Late;
        public bool IsSecondBank;
    }

    /// <param name="seed">Must differ between two cars of the same model, or they sound like one.</param>
    public PistonEngine(EngineTone tone, CarSoundState car, uint seed = 1)
    {
        (_tone, _car, _noise) = (tone, car, new(seed));
        _feed = new(tone.Idle, tone.Limit);
        _rpm = tone.Idle;
        _cylinders = new Cylinder[tone.FiringDegrees.Length];
        for (var i = 0; i < _cylinders.Length; i++)
        {
            _cylinders[i] = new()
            {
                Fires = tone.FiringDegrees[i] / 720, IsSecondBank = tone.Banks[i] == 1,
                Header = tone.HeaderSpread * .001f * Rate * HeaderLengths[i], Strength = 1 + 1.2f * tone.Imbalance * Strengths[i],
            };
        }
        _intakeNoise = .45f * Math.Min(1, 4f / _cylinders.Length); // otherwise twelve cylinders would be mostly hiss
        (_bank0, _bank1) = (new(tone, 1, 1), new(tone, 1.07f, 1.13f));
        (_formant1, _formant2) = (new(tone.Formant1Hz, 1.6f), new(tone.Formant2Hz, 1.8f));
        (_intake, _intakeHigh) = (new(tone.IntakeHz, 2.2f), new(3.1f * tone.IntakeHz, 1.6f));
        _body = new(1.3f * tone.BodyHz, .8f);
    }

    /// <summary>Whether there are noise, whines and random variation. Off for measurements, because they hide the pulses.</summary>
    public bool HasNoise { get; init; } = true;
    public bool HasCrackle { get; init; } = true;

    public override void Set(string parameter, float value) => _feed.Set(parameter, value);

    public override bool Render(Span<float> left, Span<float> right)
    {
        _feed.Next();
        var (rpm, load) = (_feed.Rpm, _feed.Load);
        var revs = rpm / _feed.Limit;
        var isCut = CutsIgnition(rpm);
        if (_wasCut && !isCut) _bark = 1.5f;
        else if (load > _load + .04f) _bark = 1.45f;
        _wasCut = isCut;
        if (HasCrackle && _load > .5f && load < _load - .03f && _tone.Crackle > .65f && revs > .5f && _burst == 0) _burst = 3;
        if (_car.Shots > 0) (_burst, _car.Shots) = (_car.Shots, 0);
        if (_pop < .00001f) _pop = 0; // avoids denormal numbers, which slow the processor down

        var block = new Block(this, load, revs, isCut);
        _sideAir.TuneShare(block.Air);
        var rpmStep = (rpm - _rpm) / left.Length;
        for (var i = 0; i < left.Length; i++)
        {
            _rpm += rpmStep;
            var (middle, side) = Next(block);
            _car.Engine[i] = middle;
            (left[i], right[i]) = (middle + side, middle - side);
        }
        _load = load;
        return true;
    }

    private bool CutsIgnition(float rpm)
    {
        if (rpm <= EngineInput.LimiterShare * _feed.Limit)
        {
            _limiterPhase = 0;
            return false;
        }
        var isCut = _limiterPhase < .5f;
        _limiterPhase += _tone.LimiterHz * Mixer.BlockSeconds;
        _limiterPhase -= (int)_limiterPhase;
        return isCut;
    }

    /// <summary>Values that are constant within a block.</summary>
    private readonly struct Block
    {
        public readonly float Load, Revs, Steep, Spread, Push, Breath, Hiss, Level, Drive, Muffler, Open, Air, Attack, Rise, Wobble, Crackle, Valves;
        public readonly bool IsCut;

        public Block(PistonEngine engine, float load, float revs, bool isCut)
        {
            var tone = engine._tone;
            (Load, Revs, IsCut) = (load, revs, isCut);
            Steep = tone.Steep * (.25f + .75f * load) * (.5f + .7f * revs);
            Spread = .03f + tone.Lump * (1 - .75f * load) * (1.2f - revs);
            Push = Math.Max(load, tone.IdleGain * Smooth(.45f, .10f, revs) + tone.Overrun * (1 - load) * Smooth(.10f, .45f, revs));
            Hiss = .6f * tone.Noise * (.25f + .75f * load) * (.35f + .65f * revs);
            // Nitro makes the engine 1.3 dB louder.
            engine._push += (engine._car.Nitro - engine._push) * .02f;
            engine._car.Nitro = 0;
            Level = .5f * tone.Gain * (1 + load * (tone.LevelAt(revs) - 1)) * (1 + .16f * engine._push);
            Drive = .9f * tone.Drive * (1 + load);
            // Combustion is never even, and the air around the engine is never still.
            Breath = engine.HasNoise ? 1 + .2f * engine._breath.Next(ref engine._noise, Mixer.BlockLength) : 1;
            var stir = engine.HasNoise ? 1 + .3f * engine._stir.Next(ref engine._noise, Mixer.BlockLength) : 1;
            // An engine sounds sharp under load, and also at idle, when it is heard from close by.
            var open = Math.Max(load, .5f * Smooth(.45f, .1f, revs));
            Muffler = OnePole.ShareOf(tone.Muffler * (.3f + .9f * MathF.Sqrt(open)) * stir);
            Air = OnePole.ShareOf(tone.Air * (.4f + .6f * open) * stir);
            Open = OnePole.ShareOf(6500);
            Rise = tone.Rise * .001f * Rate;
            Attack = Math.Max(1.6f, .3f * Rise * (2.6f - 2.2f * load));
            Valves = .22f * tone.ValveGear * (1 + 4 * Smooth(.45f, .1f, revs)); // at idle nothing masks them
            Wobble = revs < .2f ? 1.2f : .4f;
            // The rate of bursts must not depend on the number of cylinders that can start one.
            var ignitions = engine._feed.Rpm / 120 * engine._cylinders.Length;
            Crackle = engine.HasCrackle && load < .15f && revs > .42f ? tone.Crackle * 25 * (revs - .3f) / ignitions : 0;
        }
    }

    private (float Middle, float Side) Next(in Block block)
    {
        var noise = 0f;
        var turn = _rpm / 120 / Rate;
        if (HasNoise)
        {
            turn *= 1 + block.Wobble * _wobble.Low(_noise.Next());
            noise = _noiseHighPass.High(_noiseLowPass.Low(_noise.Next()));
        }
        _crank += turn;
        _crank -= (int)_crank;

        var (pulse0, pulse1, intake) = Fire(block, turn);
        _pop *= .9965f;

        var y0 = _bank0.Next(pulse0 + _tone.CrossTalk * (pulse1 - pulse0), block.Steep, block.Hiss, _pop, noise);
        var y1 = _bank1.Next(pulse1 + _tone.CrossTalk * (pulse0 - pulse1), block.Steep, block.Hiss, _pop, noise);
        // Neither muffler nor air dampens a shot.
        var shot = Math.Min(1, _pop);
        _muffler.TuneShare(block.Muffler + (block.Open - block.Muffler) * shot);
        _air.TuneShare(block.Air + (block.Open - block.Air) * shot);
        var exhaust = _muffler.Low(y0 + .6f * y1); // one tail is nearer
        exhaust += _tone.Formant1 * _formant1.Band(exhaust) + 1.2f * _tone.Formant2 * _formant2.Band(exhaust);
        exhaust += _tone.Presence * Math.Max(block.Load, shot) * _presence.High(exhaust);

        var pressure = pulse0 + pulse1;
        var shake = HasNoise ? .15f * _noise.Next() : 0;
        var body = _tone.Body * (1 - .7f * _pop) * _body.Low(_bodyHighPass.High(.5f * (pulse0 - pulse1) + pressure * (.35f + shake)));

        var v = (.62f * exhaust + Breathe(block, intake, noise) + body) * block.Drive;
        v += .12f * v * v;
        v = _air.Low(_highPass.High(v / MathF.Sqrt(1 + .45f * v * v)));
        if (HasNoise) v += Machinery(block, noise, pressure);
        return (v * block.Level, .15f * block.Drive * _sideAir.Low(y0 - y1) * block.Level);
    }

    /// <summary>Returns the pressure of all cylinders in both banks, and the air that they draw in.</summary>
    private (float Bank0, float Bank1, float Intake) Fire(in Block block, float turn)
    {
        float bank0 = 0, bank1 = 0, intake = 0;
        var decay = block.Rise * (3 - block.Load) * turn + .015f;
        var front = Math.Max(1.5f, decay / (block.Attack * turn));
        float perTurn = PulseSteps / decay;
        for (var i = 0; i < _cylinders.Length; i++)
        {
            ref var cylinder = ref _cylinders[i];
            var phase = _crank - cylinder.Fires - cylinder.Header * turn;
            while (phase < 0) phase++;
            if (phase < cylinder.Phase - .5f) Ignite(ref cylinder, block);
            cylinder.Phase = phase;

            var r = (phase - cylinder.Late * turn) * perTurn;
            var pulse = r is >= 0 and < PulseEnd * PulseSteps ? DecayAt(r) - DecayAt(front * r) : 0;
            if (phase < .25f)
            {
                // After the blow-down the piston pushes out the rest.
                var push = 16 * phase * (1 - 4 * phase);
                pulse += .22f * push * push;
            }
            else if (phase is > .5f and < .8f)
            {
                var v = (phase - .5f) / .3f;
                var breath = 4 * v * (1 - v);
                intake += breath * breath;
            }
            if (cylinder.IsSecondBank) bank1 += cylinder.Amplitude * pulse;
            else bank0 += cylinder.Amplitude * pulse;
        }
        return (bank0, bank1, intake);
    }

    private void Ignite(ref Cylinder cylinder, in Block block)
    {
        var amplitude = cylinder.Strength * (HasNoise ? 1 + block.Spread * _noise.Bell() : 1);
        if (HasNoise) cylinder.Late = LateSamples * (3 + _noise.Bell());
        amplitude *= block.Breath * (block.IsCut ? .06f : block.Push * _bark);
        if (!block.IsCut) _bark = 1 + (_bark - 1) * .9f;
        if (_burst > 0)
        {
            _burst--;
            if (_noise.Share() < .55f) (amplitude, _pop) = (Math.Max(1, block.Push) * (.7f + .9f * _noise.Share()), 1);
        }
        else if (block.Crackle > 0 && _noise.Share() < block.Crackle)
        {
            _burst = 2 + _noise.Below(7);
        }
        cylinder.Amplitude = amplitude;
        _tick += .6f + .4f * _noise.Share();
    }

    private float Breathe(in Block block, float intake, float noise)
    {
        _firing += ((block.IsCut ? 0 : 1) - _firing) * .006f;
        var flow = intake * (.25f + .75f * block.Load);
        var t = .5f * _intakeHighPass.High(flow) + _intakeNoise * flow * noise;
        return (1.8f * _intake.Band(t) + _intakeHigh.Band(t) + .1f * t) * _tone.Intake * (.2f + .8f * block.Load) * (.3f + .7f * _firing);
    }

    /// <summary>
    /// Returns valve gear, gear whine, supercharger and turbo. If pure tones were any louder, they would drown out everything else after
    /// two seconds.
    /// </summary>
    private float Machinery(in Block block, float noise, float pressure)
    {
        var turns = _rpm / 60 / Rate;
        var tick = _tick * _noise.Next();
        _tick *= .985f;
        var v = block.Valves * (_valves.Band(tick) + .8f * _valvesHigh.Band(tick));
        v += .0075f * block.Load * Turn(ref _gearPhase, turns * (6.1f + .6f * _feed.Gear));
        if (_tone.Supercharger > 0)
        {
            var s = Turn(ref _superPhase, turns * 11.4f);
            var tone = s + .5f * s * s * s + .35f * Sine.Of(2 * _superPhase) + .2f * Sine.Of(3 * _superPhase) + .6f * noise;
            v += _tone.Supercharger * (.012f + .045f * block.Load) * (.3f + block.Revs) * tone * (.7f + .6f * Math.Min(1, Math.Abs(pressure)));
        }
        if (_tone.Turbo > 0)
        {
            _spool += (_feed.Boost - _spool) * .00006f;
            var spin = (800 + 2600 * _spool) / Rate;
            v += _tone.Turbo * _spool * (.016f * Turn(ref _turboPhase, spin) * (1 + 1.5f * noise) +
                .006f * Turn(ref _turboPhase2, 1.497f * spin) + .05f * noise * _spool);
        }
        return v;
    }

    private static float Turn(ref float phase, float step)
    {
        phase += step;
        phase -= (int)phase;
        return Sine.Of(phase);
    }

    private static float DecayAt(float place)
    {
        if (place >= PulseEnd * PulseSteps) return 0;
        var index = (int)place;
        return Decay[index] + (Decay[index + 1] - Decay[index]) * (place - index);
    }

    /// <summary>Rises from 0 at a to 1 at b, or falls when a is the larger.</summary>
    internal static float Smooth(float a, float b, float x)
    {
        var share = Math.Clamp((x - a) / (b - a), 0, 1);
        return share * share * (3 - 2 * share);
    }
}
