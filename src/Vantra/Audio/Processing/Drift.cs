namespace Vantra.Audio;

/// <summary>Moves smoothly between random targets, for gusts, moods or distance. Filtered noise varies far too little for that.</summary>
/// <param name="seconds">Average time from one target to the next.</param>
public struct Drift(float low, float high, float seconds)
{
    private float _from = (low + high) / 2, _to = (low + high) / 2, _share = 1, _step;

    /// <param name="samples">Number of samples since the last call.</param>
    public float Next(ref WhiteNoise chance, int samples = 1)
    {
        _share += _step * samples;
        if (_share >= 1)
        {
            (_from, _to, _share) = (_to, chance.Between(low, high), 0);
            _step = 1 / (Mixer.SampleRate * seconds * chance.Between(.5f, 1.5f));
        }
        return _from + (_to - _from) * _share * _share * (3 - 2 * _share);
    }
}
