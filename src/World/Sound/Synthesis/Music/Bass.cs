using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Plays one bass note at a time. Its grit makes it audible on small loudspeakers.</summary>
internal struct Bass()
{
    private Resonator _filter = new(200, .8f);
    private float _sine, _saw, _hertz, _slide = 1, _grit, _time, _length, _level;

    /// <param name="isSliding">Whether the note slides down from the octave above.</param>
    public void Play(float note, float seconds, float grit, bool isSliding = false)
    {
        (_hertz, _length, _grit) = (Notes.Hertz(note), seconds, grit);
        _time = 0;
        _slide = isSliding ? 2 : 1;
    }

    public float Next()
    {
        _slide += (1 - _slide) * .0004f;
        var step = _hertz * _slide / Mixer.SampleRate;
        _sine += step;
        _sine -= (int)_sine;
        var saw = Saw.Next(ref _saw, step);
        // The filter changes so slowly that it need not be set for every sample.
        if ((int)(_time * Mixer.SampleRate) % 32 == 0) _filter.Tune(_hertz * (2 + 7 * _grit * MathF.Exp(-_time / .18f)) + 40, .8f);
        var x = 1.3f * _filter.Low(.9f * Sine.Of(_sine) + .55f * _grit * saw);
        x += .35f * _grit * x * x;
        _time += 1f / Mixer.SampleRate;
        _level += ((_time < _length ? 1 : 0) - _level) * .004f;
        return _level * x / MathF.Sqrt(1 + x * x);
    }
}
