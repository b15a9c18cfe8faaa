using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Vantra.Audio;

/// <summary>Writes stereo sound at the mixer's rate into a file that every media player opens.</summary>
public sealed class WavFile : IDisposable
{
    private const int HeaderBytes = 44, Channels = 2, BytesPerSample = 2;

    private readonly FileStream _file;

    public WavFile(string path)
    {
        _file = File.Create(path);
        _file.Write(Header(0)); // its lengths are known at the end
    }

    /// <param name="interleaved">Alternating left and right samples.</param>
    public void Write(ReadOnlySpan<float> interleaved)
    {
        var samples = new short[interleaved.Length];
        for (var i = 0; i < samples.Length; i++) samples[i] = (short)MathF.Round(Math.Clamp(interleaved[i], -1, 1) * short.MaxValue);
        if (!BitConverter.IsLittleEndian) BinaryPrimitives.ReverseEndianness(samples, samples);
        _file.Write(MemoryMarshal.AsBytes<short>(samples));
    }

    public void Dispose()
    {
        var length = (int)_file.Length - HeaderBytes;
        _file.Position = 0;
        _file.Write(Header(length));
        _file.Dispose();
    }

    private static byte[] Header(int length)
    {
        var header = new byte[HeaderBytes];
        "RIFF"u8.CopyTo(header);
        "WAVEfmt "u8.CopyTo(header.AsSpan(8));
        "data"u8.CopyTo(header.AsSpan(36));
        Put(4, HeaderBytes - 8 + length);
        Put(16, 16);
        Put(20, 1 | Channels << 16);
        Put(24, Mixer.SampleRate);
        Put(28, Mixer.SampleRate * Channels * BytesPerSample);
        Put(32, Channels * BytesPerSample | 8 * BytesPerSample << 16);
        Put(40, length);
        return header;

        void Put(int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(at), value);
    }
}
