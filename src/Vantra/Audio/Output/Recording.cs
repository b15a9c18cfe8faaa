namespace Vantra.Audio;

/// <summary>
/// Records the sound of a game without a device, frame by frame and as fast as possible:
/// <code>
/// using var loop = new GameLoop();
/// var recording = new Recording(loop, new Mixdown());
/// recording.Step(1 / 60.0);
/// </code>
/// </summary>
public sealed class Recording
{
    private readonly GameLoop _loop;
    private readonly List<float> _samples = [];
    private double _missing;

    /// <summary>Must be created before the game plays its first sound.</summary>
    public Recording(GameLoop loop, Mixdown mixdown)
    {
        _loop = loop;
        Mixer = new(mixdown);
        Playback.Use(Mixer);
    }

    public Mixer Mixer { get; }

    /// <summary>Alternating left and right samples.</summary>
    public IReadOnlyList<float> Samples => _samples;

    /// <summary>The average of both sides.</summary>
    public float[] Middle => [.. Enumerable.Range(0, _samples.Count / 2).Select(i => .5f * (_samples[2 * i] + _samples[2 * i + 1]))];

    /// <summary>
    /// Bytes allocated by the mixer and its voices. On a device they run on the audio thread, where garbage
    /// collection must not interfere.
    /// </summary>
    public long AllocatedBytes { get; private set; }
    public double Seconds => (double)_samples.Count / 2 / Mixer.SampleRate;

    /// <summary>Runs one frame of the game, and records its sound.</summary>
    public void Step(double seconds)
    {
        _loop.Step(seconds, draws: false);
        _missing += seconds * Mixer.SampleRate;
        var samples = new float[2 * (int)_missing];
        _missing -= samples.Length / 2;
        var before = GC.GetAllocatedBytesForCurrentThread();
        Mixer.Render(samples);
        AllocatedBytes += GC.GetAllocatedBytesForCurrentThread() - before;
        _samples.AddRange(samples);
    }

    public void Run(double seconds)
    {
        for (var time = 0.0; time < seconds - 1e-6; time += 1 / 60.0) Step(1 / 60.0);
    }

    /// <summary>Records what one bus adds to the mix from now on, as the average of both sides. The list grows with the recording.</summary>
    public IReadOnlyList<float> RecordBus(string bus)
    {
        const int UsualSeconds = 120; // longer ones make the list grow, which counts as allocated
        var (source, samples) = (Mixer.Mixdown.Find(bus), new List<float>(UsualSeconds * Mixer.SampleRate));
        Mixer.Mixed += () =>
        {
            for (var i = 0; i < Mixer.BlockLength; i++) samples.Add(.5f * (source.Left[i] + source.Right[i]));
        };
        return samples;
    }

    public void Save(string path)
    {
        using var file = new WavFile(path);
        file.Write(_samples.ToArray());
    }
}
