namespace Vantra.Audio;

/// <summary>
/// Plays a signal on a bus. The game's thread may set every property at any time; changes take effect within a block. A voice
/// that is over cannot be played again.
/// </summary>
public sealed class Voice(Signal signal, MixBus bus)
{
    /// <summary>Samples kept from the previous block: cubic interpolation needs one before and one after the two that it connects.</summary>
    private const int History = 3;

    /// <summary>Shorter fades are heard as a click.</summary>
    private const float ShortestFade = .03f;

    private readonly float[] _left = new float[History + Mixer.BlockLength], _right = new float[History + Mixer.BlockLength];
    private double _position = Mixer.BlockLength;
    private float _gainLeft = -1, _gainRight, _rate, _fade = 1, _fadeTarget = 1, _fadeStep;
    private OnePole _filterLeft, _filterRight;
    private bool _hasEnded;
    private int _delay;

    public Signal Signal => signal;

    public float Gain { get; set; } = 1;

    /// <summary>-1 left, 1 right.</summary>
    public float Pan { get; set; }

    /// <summary>Above 0; 2 is an octave up and twice as fast.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>Frequency of the low-pass filter in hertz; 0 for no filter.</summary>
    public float Cutoff { get; set; }

    /// <summary>Whether the voice has ended for good.</summary>
    public bool IsOver { get; internal set; }
    public bool IsStopping { get; private set; }

    /// <summary>Fades the voice in. Must be called before it is played.</summary>
    public void FadeIn(float seconds) => (_fade, _fadeStep) = (0, 1 / (Math.Max(seconds, ShortestFade) * Mixer.SampleRate));

    /// <summary>Delays the voice. Must be called before it is played.</summary>
    public void Delay(float seconds) => _delay = (int)(Math.Max(seconds, 0) * Mixer.SampleRate) / Mixer.BlockLength;

    /// <summary>Fades linearly to silence. Even 0 seconds take as long as is necessary to avoid a click.</summary>
    public void Stop(float seconds = 0)
    {
        IsStopping = true;
        _fadeStep = 1 / (Math.Max(seconds, ShortestFade) * Mixer.SampleRate);
        _fadeTarget = 0;
    }

    internal void Render()
    {
        if (_delay > 0)
        {
            _delay--;
            IsOver = IsStopping;
            return;
        }
        if (bus.IsSilent)
        {
            if (!signal.Skip() || IsStopping) IsOver = true;
            return;
        }
        Span<float> left = stackalloc float[Mixer.BlockLength], right = stackalloc float[Mixer.BlockLength];
        var goesOn = Read(left, right);
        if (Cutoff > 0) Filter(left, right);
        MixInto(left, right);
        if (!goesOn || _fade == 0 && _fadeTarget == 0) IsOver = true;
    }

    /// <summary>Reads the signal at the current pitch, which changes gradually over the block.</summary>
    private bool Read(Span<float> left, Span<float> right)
    {
        var target = Math.Clamp(Pitch * bus.GlidingRate, .01f, 8);
        if (_rate == 0) _rate = target;
        var step = (target - _rate) / Mixer.BlockLength;
        for (var i = 0; i < left.Length; i++)
        {
            while (_position >= Mixer.BlockLength)
            {
                if (_hasEnded) return false;
                Refill();
            }
            var index = (int)_position;
            var share = (float)(_position - index);
            (left[i], right[i]) = (Interpolate(_left, index, share), Interpolate(_right, index, share));
            _rate += step;
            _position += _rate;
        }
        return true;
    }

    private void Refill()
    {
        for (var i = 0; i < History; i++)
        {
            _left[i] = _left[Mixer.BlockLength + i];
            _right[i] = _right[Mixer.BlockLength + i];
        }
        _hasEnded = !signal.Render(_left.AsSpan(History), _right.AsSpan(History));
        _position -= Mixer.BlockLength;
    }

    private static float Interpolate(float[] samples, int index, float share)
    {
        float a = samples[index], b = samples[index + 1], c = samples[index + 2], d = samples[index + 3];
        if (share == 0) return b;
        return b + .5f * share * (c - a + share * (2 * a - 5 * b + 4 * c - d + share * (3 * (b - c) + d - a)));
    }

    private void Filter(Span<float> left, Span<float> right)
    {
        _filterLeft.Tune(Cutoff);
        _filterRight.Tune(Cutoff);
        for (var i = 0; i < left.Length; i++) (left[i], right[i]) = (_filterLeft.Low(left[i]), _filterRight.Low(right[i]));
    }

    private void MixInto(Span<float> left, Span<float> right)
    {
        var gain = Gain * bus.Gain;
        float toLeft = gain * Math.Min(1, 1 - Pan), toRight = gain * Math.Min(1, 1 + Pan);
        if (_gainLeft < 0) (_gainLeft, _gainRight) = (toLeft, toRight);
        float stepLeft = (toLeft - _gainLeft) / left.Length, stepRight = (toRight - _gainRight) / left.Length;
        for (var i = 0; i < left.Length; i++)
        {
            _gainLeft += stepLeft;
            _gainRight += stepRight;
            if (_fade != _fadeTarget) _fade = Maths.MoveTowards(_fade, _fadeTarget, _fadeStep);
            bus.Left[i] += left[i] * _gainLeft * _fade;
            bus.Right[i] += right[i] * _gainRight * _fade;
        }
    }
}
