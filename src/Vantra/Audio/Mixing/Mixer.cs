using System.Runtime.CompilerServices;

namespace Vantra.Audio;

/// <summary>
/// Adds up all that sounds, in blocks of <see cref="BlockLength"/> samples. Voices come in from the game's thread;
/// <see cref="Render"/> belongs to one other thread, or to a test or tool that wants the samples themselves.
/// </summary>
public sealed class Mixer(Mixdown mixdown)
{
    public const int SampleRate = 48000;

    /// <summary>Short enough that a change is heard at once, long enough that its cost does not count.</summary>
    public const int BlockLength = 64;
    public const float BlockSeconds = (float)BlockLength / SampleRate;

    private const int MostVoices = 96;

    private readonly Voice[] _voices = new Voice[MostVoices];
    private readonly Voice?[] _incoming = new Voice?[256];
    private readonly float[] _left = new float[BlockLength], _right = new float[BlockLength];
    private int _count, _read = BlockLength;
    private volatile int _written, _taken;

    static Mixer() => Prepare(typeof(Sine));

    public Mixdown Mixdown => mixdown;

    /// <summary>Voices of the last block.</summary>
    public int VoiceCount => _count;

    /// <summary>Called after each block, while the buses still hold their parts of it.</summary>
    internal Action? Mixed { get; set; }

    /// <summary>The voice is heard from the next block on. Too many at once: the latest is dropped.</summary>
    public void Play(Voice voice)
    {
        if (_written - _taken == _incoming.Length)
        {
            voice.IsOver = true;
            return;
        }
        Prepare(voice.Signal.GetType());
        _incoming[_written % _incoming.Length] = voice;
        _written++;
    }

    /// <summary>Fills the buffer with left and right samples in turn.</summary>
    public void Render(Span<float> interleaved)
    {
        for (var i = 0; i < interleaved.Length; i += 2)
        {
            if (_read == BlockLength)
            {
                RenderBlock();
                _read = 0;
            }
            (interleaved[i], interleaved[i + 1]) = (_left[_read], _right[_read]);
            _read++;
        }
    }

    /// <summary>A type makes its tables at its first use, which must not be on the audio thread.</summary>
    private static void Prepare(Type type) => RuntimeHelpers.RunClassConstructor(type.TypeHandle);

    private void RenderBlock()
    {
        TakeIncoming();
        foreach (var bus in mixdown.Buses) bus.Begin();
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            var voice = _voices[i];
            try
            {
                voice.Render();
            }
            catch (Exception e)
            {
                // Nobody above would catch it: the system's own thread calls this.
                voice.IsOver = true;
                Log.Error(e);
            }
            if (!voice.IsOver) _voices[kept++] = voice;
        }
        Array.Clear(_voices, kept, _count - kept);
        _count = kept;
        Array.Clear(_left);
        Array.Clear(_right);
        mixdown.Mix(_left, _right);
        Mixed?.Invoke();
    }

    private void TakeIncoming()
    {
        while (_taken != _written)
        {
            ref var slot = ref _incoming[_taken % _incoming.Length];
            if (_count < MostVoices) _voices[_count++] = slot!;
            else slot!.IsOver = true;
            slot = null;
            _taken++;
        }
    }
}
