using System.Runtime.CompilerServices;

namespace Vantra.Audio;

/// <summary>
/// Mixes all voices in blocks of <see cref="BlockLength"/> samples. The game's thread adds voices; <see cref="Render"/> belongs
/// to one other thread, or to a test or tool that needs the samples.
/// </summary>
public sealed class Mixer(Mixdown mixdown)
{
    public const int SampleRate = 48000;

    /// <summary>Short enough that a change is heard at once, long enough that the overhead is negligible.</summary>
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

    /// <summary>Number of voices in the last block.</summary>
    public int VoiceCount => _count;

    /// <summary>Called after each block, while the buses still hold their parts of it.</summary>
    internal Action? Mixed { get; set; }

    /// <summary>Plays a voice from the next block on. If too many are added at once, the latest is dropped.</summary>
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

    /// <summary>Fills the buffer with alternating left and right samples.</summary>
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

    /// <summary>Runs a type's static constructor, which may build tables and must therefore not run on the audio thread.</summary>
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
                // The system's own thread calls this, and would not catch the exception.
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
