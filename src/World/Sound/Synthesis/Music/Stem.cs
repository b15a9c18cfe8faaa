using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>A part of the music with its own echo, written two bars at a time. What rings on goes into the next two.</summary>
internal sealed class Stem(int length, int echoSamples, float feedback)
{
    private const float TailSeconds = 4, Return = .7f;

    private readonly float[] _left = new float[length + (int)(TailSeconds * Mixer.SampleRate)];
    private readonly float[] _right = new float[length + (int)(TailSeconds * Mixer.SampleRate)];
    private readonly float[] _send = new float[length + (int)(TailSeconds * Mixer.SampleRate)];
    private readonly DelayLine _echo = new(echoSamples + 1);
    private OnePole _floor = new(260), _top = new(2600);

    /// <param name="start">In samples from the beginning of the two bars.</param>
    public void Add(Take take, int start, float gain, float echo = 0) => Add((take, take), start, gain, echo);

    public void Add((Take Left, Take Right) take, int start, float gain, float echo = 0)
    {
        float[] left = take.Left.Samples, right = take.Right.Samples;
        var count = Math.Min(left.Length, _left.Length - start);
        for (var i = 0; i < count; i++)
        {
            _left[start + i] += gain * left[i];
            _right[start + i] += gain * right[i];
            _send[start + i] += .5f * gain * echo * (left[i] + right[i]);
        }
    }

    /// <summary>Hands over the two bars and moves on to the next.</summary>
    public void Take(float[] left, float[] right)
    {
        for (var i = 0; i < length; i++)
        {
            var echo = _echo.Read(echoSamples);
            _echo.Write(_top.Low(_floor.High(_send[i] + feedback * echo)));
            (left[i], right[i]) = (_left[i] + Return * echo, _right[i] + Return * echo);
        }
        foreach (var samples in (float[][])[_left, _right, _send])
        {
            Array.Copy(samples, length, samples, 0, samples.Length - length);
            Array.Clear(samples, samples.Length - length, length);
        }
    }
}
