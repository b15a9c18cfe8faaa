using Vantra.Audio;

namespace Vantra.Tests.Audio;

public class MixerTests
{
    private static readonly Clip Tone = new("tone", [.. Enumerable.Range(0, Mixer.SampleRate).Select(i => MathF.Sin(MathF.Tau * 400 * i / Mixer.SampleRate))]);

    private readonly Mixer _mixer = new(new Mixdown());

    [Theory]
    [InlineData(1, 400)]
    [InlineData(.5f, 200)]
    [InlineData(2.5f, 1000)]
    public void PitchChangesTheFrequencyOfATone(float pitch, int expected)
    {
        _mixer.Play(Looping(pitch));
        var left = Render(1).Left;

        var rises = Enumerable.Range(1, left.Length - 1).Count(i => left[i - 1] < 0 && left[i] >= 0);
        Assert.InRange(rises, expected - 2, expected + 2);
    }

    [Fact]
    public void AVoiceUsesItsPanningAndTheVolumeOfItsBus()
    {
        var voice = Looping();
        (voice.Pan, voice.Gain) = (1, .5f);
        _mixer.Mixdown.Effects.Volume = .5f;
        _mixer.Play(voice);
        var (left, right) = Render(.5f);

        Assert.All(left, sample => Assert.Equal(0, sample));
        Assert.Equal(.125f, right[^4800..].Max(), .01); // half of the slider is a quarter of the amplitude
    }

    [Fact]
    public void ChangingAPlayingVoiceCausesNoClicks()
    {
        var voice = Looping();
        _mixer.Play(voice);
        var steps = new List<float> { LargestStep(.1f) };
        voice.Gain = .3f;
        steps.Add(LargestStep(.1f));
        voice.Pitch = .5f;
        steps.Add(LargestStep(.1f));
        _mixer.Mixdown.Effects.Volume = .2f;
        steps.Add(LargestStep(.1f));
        voice.Stop();
        steps.Add(LargestStep(.1f));

        // The tone itself moves by .052 between two samples.
        Assert.All(steps, step => Assert.InRange(step, 0, .06f));
        Assert.True(voice.IsOver);
    }

    [Fact]
    public void SoundsOnASilentBusEndWithoutBeingComputed()
    {
        _mixer.Mixdown.Effects.Volume = 0;
        Render(.1f);
        var voice = new Voice(new ClipSignal(Tone), _mixer.Mixdown.Effects);
        _mixer.Play(voice);

        Assert.All(Render(.9f).Left, sample => Assert.Equal(0, sample));
        Assert.False(voice.IsOver);
        Render(.2f);
        Assert.True(voice.IsOver);
    }

    [Fact]
    public void RenderingAllocatesNothing()
    {
        for (var i = 0; i < 20; i++) _mixer.Play(Looping(1 + .01f * i));
        var buffer = new float[960];
        for (var i = 0; i < 50; i++) _mixer.Render(buffer);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 50; i++) _mixer.Render(buffer);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void VoicesBeyondTheLimitAreDroppedAndReported()
    {
        var voices = Enumerable.Range(0, 400).Select(_ => Looping()).ToArray();
        foreach (var voice in voices) _mixer.Play(voice);
        Render(.01f);

        Assert.Equal(_mixer.VoiceCount, voices.Count(voice => !voice.IsOver));
        Assert.InRange(_mixer.VoiceCount, 32, 300);
    }

    private sealed class Broken : Signal
    {
        public override bool Render(Span<float> left, Span<float> right) => throw new InvalidOperationException("broken on purpose");
    }

    [Fact]
    public void AVoiceThatFailsDoesNotAffectTheOthers()
    {
        Voice broken = new(new Broken(), _mixer.Mixdown.Effects), sound = Looping();
        _mixer.Play(broken);
        _mixer.Play(sound);

        Assert.True(Render(.1f).Left.Max() > .9f);
        Assert.Equal((true, false), (broken.IsOver, sound.IsOver));
    }

    [Fact]
    public void TheLimiterPreventsEveryPeak()
    {
        var samples = new float[4800];
        samples[1000] = 3;
        samples[2000] = -1.5f;
        var other = new float[4800];
        new Limiter().Process(samples, other);

        Assert.InRange(samples.Max(Math.Abs), .8f, .91f);
    }

    private Voice Looping(float pitch = 1) => new(new ClipSignal(Tone, loop: true), _mixer.Mixdown.Effects) { Pitch = pitch };

    private (float[] Left, float[] Right) Render(float seconds)
    {
        var samples = new float[2 * (int)(seconds * Mixer.SampleRate)];
        _mixer.Render(samples);
        return ([.. samples.Where((_, i) => i % 2 == 0)], [.. samples.Where((_, i) => i % 2 == 1)]);
    }

    private float LargestStep(float seconds)
    {
        var left = Render(seconds).Left;
        return left.Skip(1).Zip(left, (a, b) => Math.Abs(a - b)).Max();
    }
}
