using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>The sound mix of the game. The player's engine comes first and ducks everything else; cues duck the engine in turn.</summary>
public sealed class GameMix : Mixdown
{
    public const string Engine = "engine", Rival = "rival", Tyres = "tyres", Nitro = "nitro", Wind = "wind",
        Cues = "cues", Interface = "interface", Ambience = "ambience", MusicBus = "music";

    /// <summary>Lowest playback rate; below it a car would be only a rumble.</summary>
    private const float SlowestRate = .25f, SlowMotionRate = .5f;
    private const float DuckedGain = .63f; // -4 dB

    private static readonly EchoRoom Strip = new([(2230, .22f), (8350, .16f)], 1900, [2311, 2927, 3469, 4093], 2600, .5f);
    private static readonly EchoRoom Hall = new([(310, .35f), (730, .3f)], 5000, [887, 1153, 1427, 1693], 3400, .74f);

    private readonly MixBus _engine, _rival, _tyres, _nitro, _wind, _cues, _ambience;
    private readonly Echo _strip = new(Strip), _hall = new(Hall);
    private readonly Limiter _limiter = new();
    private OnePole _highPassLeft = new(25), _highPassRight = new(25), _lowPassLeft, _lowPassRight;
    private SmoothedValue _indoors = new(0, 1), _nitroDuck = new(1, 1), _slowDuck = new(1, 1);
    private float _engineLevel, _cueDuck = 1, _engineGain = 1, _musicGain = 1, _ambienceGain = 1, _musicCutoff = 20000;
    private float _slowMotion, _timeScale = 1, _indoorsTarget, _rain;

    public GameMix()
    {
        _engine = Add(Engine, Effects);
        _rival = Add(Rival, Effects);
        _tyres = Add(Tyres, Effects);
        _nitro = Add(Nitro, Effects);
        _wind = Add(Wind, Effects);
        _cues = Add(Cues, Effects);
        Add(Interface, Effects);
        _ambience = Add(Ambience, Effects);
    }

    protected override void Set(string parameter, float value)
    {
        switch (parameter)
        {
            case SoundParameters.MusicVolume: Music.Volume = Math.Clamp(value, 0, 1); break;
            case SoundParameters.EffectsVolume: Effects.Volume = Math.Clamp(value, 0, 1); break;
            case SoundParameters.Rain: _rain = value; break;
            case SoundParameters.Indoors: _indoorsTarget = value; break;
            case SoundParameters.SlowMotion: _slowMotion = value; break;
            case SoundParameters.TimeScale: _timeScale = value; break;
        }
        var rate = _slowMotion > 0 ? SlowMotionRate : Math.Clamp(_timeScale, SlowestRate, 1);
        _engine.Rate = _rival.Rate = _tyres.Rate = _nitro.Rate = rate;
        // While a race is paused, its cars keep their revs and would hum on one note all the time.
        var volume = _timeScale == 0 && _slowMotion == 0 ? 0 : 1;
        _engine.Volume = _rival.Volume = _tyres.Volume = _nitro.Volume = _wind.Volume = volume;
    }

    protected override void Mix(Span<float> left, Span<float> right)
    {
        Duck();
        var indoors = _indoors.Next(_indoorsTarget);
        for (var i = 0; i < left.Length; i++)
        {
            var engines = .5f * (_engine.Left[i] + _engine.Right[i] + _rival.Left[i] + _rival.Right[i]);
            var send = .5f * (engines + .25f * (_cues.Left[i] + _cues.Right[i]) + .2f * (_nitro.Left[i] + _nitro.Right[i]));
            float l = 0, r = 0;
            if (indoors < 1) Echo(_strip, 1 - indoors, send, ref l, ref r);
            if (indoors > 0) Echo(_hall, indoors, send, ref l, ref r);
            foreach (var bus in Buses)
            {
                l += bus.Left[i];
                r += bus.Right[i];
            }
            (left[i], right[i]) = (_highPassLeft.High(l), _highPassRight.High(r));
        }
        _limiter.Process(left, right);
    }

    private static void Echo(Echo echo, float share, float send, ref float left, ref float right)
    {
        var (l, r) = echo.Next(share * send);
        left += .5f * l;
        right += .5f * r;
    }

    private void Duck()
    {
        float level = 0, cue = 0, nitro = 0;
        for (var i = 0; i < Mixer.BlockLength; i++)
        {
            level += Math.Abs(_engine.Left[i] + _engine.Right[i]) / (2 * Mixer.BlockLength);
            cue = Math.Max(cue, Math.Abs(_cues.Left[i]));
            nitro = Math.Max(nitro, Math.Abs(_nitro.Left[i]));
        }
        _engineLevel += (level - _engineLevel) * .025f; // 3 Hz
        var loud = Math.Min(1, 6 * _engineLevel);

        // Down within 4 ms, back within 100.
        _cueDuck = cue > .02f ? Math.Max(.72f, _cueDuck - .1f) : Math.Min(1, _cueDuck + .28f / 75);
        Scale(_engine, ref _engineGain, _cueDuck);

        _musicCutoff += ((_rain > 0 ? 6000 : 20000) - _musicCutoff) * .002f;
        _lowPassLeft.Tune(_musicCutoff);
        _lowPassRight.Tune(_musicCutoff);
        for (var i = 0; i < Mixer.BlockLength; i++)
            (Music.Left[i], Music.Right[i]) = (_lowPassLeft.Low(Music.Left[i]), _lowPassRight.Low(Music.Right[i]));
        Scale(Music, ref _musicGain, (1 - .35f * loud) * _nitroDuck.Next(nitro > .001f ? DuckedGain : 1) * _slowDuck.Next(_slowMotion > 0 ? DuckedGain : 1));
        Scale(_ambience, ref _ambienceGain, 1 - .5f * loud);
    }

    private static void Scale(MixBus bus, ref float gain, float target)
    {
        var step = (target - gain) / Mixer.BlockLength;
        for (var i = 0; i < Mixer.BlockLength; i++)
        {
            gain += step;
            bus.Left[i] *= gain;
            bus.Right[i] *= gain;
        }
    }
}
