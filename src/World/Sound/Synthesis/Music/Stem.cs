using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>A part of the music with its own echo, mixed two bars at a time. Sounds that are longer continue in the next two.</summary>
internal sealed class Stem(int length, int echoSamples, float feedback)
{
    private const float TailSeconds = 4, Return = .7f;

    private readonly float[] _left = new float[length + (int)(TailSeconds * Mixer.SampleRate)];
    private readonly float[] _right = new float[length + (int)(TailSeconds * Mixer.SampleRate)];
    private readonly float[] _send = new float[length + (int)(TailSeconds * Mixer.SampleRate)];
    private readonly DelayLine _echo = new(echoSamples + 1);
    private OnePole _highPass = new(260), _lowPass = new(2600);

    /// <param name="start">In samples from the beginning of the two bars.</param>
    public void Add(SampleBuffer buffer, int start, float gain, float echo = 0) => Add((buffer, buffer), start, gain, echo);

    public void Add((SampleBuffer Left, SampleBuffer Right) buffer, int start, float gain, float echo = 0)
    {
        float[] left = buffer.Left.Samples, right = buffer.Right.Samples;
        var count = Math.Min(left.Length, _left.Length - start);
        for (var i = 0; i < count; i++)
        {
            _left[start + i] += gain * left[i];
            _right[start + i] += gain * right[i];
            _send[start + i] += .5f * gain * echo * (left[i] + right[i]);
        }
    }

    /// <summary>Writes out the two bars and continues with the next.</summary>
    public void ReadBars(float[] left, float[] right)
    {
        for (var i = 0; i < length; i++)
        {
            var echo = _echo.Read(echoSamples);
            _echo.Write(_lowPass.Low(_highPass.High(_send[i] + feedback * echo)));
            (left[i], right[i]) = (_left[i] + Return * echo, _right[i] + Return * echo);
        }
        foreach (var samples in (float[][])[_left, _right, _send])
        {
            Array.Copy(samples, length, samples, 0, samples.Length - length);
            Array.Clear(samples, samples.Length - length, length);
        }
    }
}
