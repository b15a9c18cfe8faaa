namespace Vantra.Audio;

/// <summary>Keeps peaks below full scale. It looks ahead, and changes the volume slowly enough not to be heard.</summary>
public sealed class Limiter
{
    private const int Ahead = 96;
    private const float Ceiling = .89f, HardStop = .97f, Fall = .05f, Rise = .00012f;

    private readonly DelayLine _left = new(Ahead + 1), _right = new(Ahead + 1);
    private float _gain = 1, _wanted = 1;
    private int _hold;

    public void Process(Span<float> left, Span<float> right)
    {
        for (var i = 0; i < left.Length; i++)
        {
            _left.Write(left[i]);
            _right.Write(right[i]);
            var wanted = Math.Min(1, Ceiling / Math.Max(Math.Abs(left[i]), Math.Abs(right[i])));
            // A peak counts until it has left the delay line.
            if (wanted <= _wanted) (_wanted, _hold) = (wanted, Ahead);
            else if (--_hold <= 0) _wanted = wanted;
            _gain += (_wanted - _gain) * (_wanted < _gain ? Fall : Rise);
            left[i] = Math.Clamp(_left.Read(Ahead) * _gain, -HardStop, HardStop);
            right[i] = Math.Clamp(_right.Read(Ahead) * _gain, -HardStop, HardStop);
        }
    }
}
