using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Simulates the exhaust of one bank: its pulses run through the manifold and leave at the tail.</summary>
/// <param name="pipeStretch">Factor on the manifold's length. The two banks must differ, or they would share one resonance.</param>
internal sealed class ExhaustBank(EngineTone tone, float pipeStretch, float tailStretch)
{
    /// <summary>Speed of sound in metres a second. It is lower at the tail, because the gas cools on its way.</summary>
    private const float SoundInPipe = 500, SoundInTail = 460;
    private const float MiddleDelay = 26, LongestDelay = 60;

    private readonly int _pipeLength = Samples(tone.Pipe, SoundInPipe, pipeStretch), _tailLength = Samples(tone.Tail, SoundInTail, tailStretch);
    private readonly DelayLine _pipe = new(2048), _tail = new(2048), _front = new(64);
    private OnePole _reflected = new(1900), _loudness = new(2200), _returned = new(4200);

    /// <param name="steep">How far loud parts run ahead of quiet ones, which causes the rasp.</param>
    public float Next(float x, float steep, float hiss, float pop, float noise)
    {
        // An open end reflects low frequencies and releases high ones.
        var y = _pipe.Read(_pipeLength);
        var reflected = tone.Reflection * _reflected.Low(y);
        _pipe.Write(x - .72f * reflected);
        y -= reflected;

        _front.Write(y);
        y = _front.Read(Math.Clamp(MiddleDelay - steep * _loudness.Low(y), 1, LongestDelay));

        // Noise before that delay would mask the tones of the engine.
        var pressure = Math.Max(0, y);
        y += noise * (hiss * pressure + 1.2f * pop * (.2f + pressure));
        y -= tone.TailGain * _returned.Low(_tail.Read(_tailLength));
        _tail.Write(y);
        return y;
    }

    private static int Samples(float metres, float speed, float stretch) => (int)MathF.Round(2 * metres / speed * stretch * Mixer.SampleRate);
}
