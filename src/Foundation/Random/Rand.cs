using System.Buffers.Binary;
using System.Numerics;
using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Utilities;

/// <summary>
/// The random generator of the rules (PCG-XSH-RR 64/32). Client and server draw the same numbers from the
/// same stored state, so it is stored in the record that owns it. Not thread-safe.
/// </summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed class Rand
{
    private const ulong Multiplier = 6364136223846793005;
    private const ulong Increment = 1442695040888963407;
    private const ulong SeedOffset = 9396908728118811419;

    // Slightly above 2^-32. This must not be corrected: draws have to agree to the last bit everywhere.
    private const double DoubleConversion = 2.3283064365387e-10;
    private const decimal DecimalConversion = 2.3283064365387E-10m;

    // Signed because stored numbers are signed 64-bit integers.
    [JsonProperty] private long _state;
    [JsonProperty] private long _sequence;

    /// <summary>Creates a generator with a random seed.</summary>
    public Rand() => Reset();

    public Rand(int state) => Reset(state);
    public Rand(long state) => Reset(state);

    /// <summary>Uses both values unchanged: <c>new Rand(5, 0)</c> draws other numbers than <c>new Rand(5)</c>.</summary>
    public Rand(long state, long sequence) => Reset(state, sequence);

    /// <inheritdoc cref="Rand(long, long)"/>
    public Rand(ulong state, ulong sequence) => Reset(state, sequence);

    public ulong State => (ulong)_state;
    public ulong Sequence => (ulong)_sequence;

    private ulong EffectiveIncrement => _sequence == 0 ? Increment : ((ulong)_sequence << 1) | 1;

    public static ulong GenerateState(ulong value) => unchecked(value * Multiplier + SeedOffset);

    public void Reset() => Reset(RandomSource.Shared.NextInt64());
    public void Reset(int state) => Reset((long)state);
    public void Reset(long state) => Reset(GenerateState((ulong)state), 0);
    public void Reset(ulong state, ulong sequence) => Reset((long)state, (long)sequence);

    public void Reset(long state, long sequence)
    {
        _state = state;
        _sequence = sequence;
    }

    public uint Sample()
    {
        var old = (ulong)_state;
        _state = (long)unchecked(old * Multiplier + EffectiveIncrement);
        return BitOperations.RotateRight((uint)(((old >> 18) ^ old) >> 27), (int)(old >> 59));
    }

    /// <summary>Returns a number from 0 to 2147483646.</summary>
    public int Next()
    {
        // 2^32 = 2 × 2147483647 + 2: without the samples 0 and 1, every value is equally likely.
        uint sample;
        do sample = Sample();
        while (sample < 2);
        return (int)(sample % int.MaxValue);
    }

    /// <summary>Returns a number from 0 to <paramref name="maxValue"/> − 1. If the maximum is 0, returns 0 without a draw.</summary>
    public int Next(int maxValue)
    {
        if (maxValue < 0)
            throw new ArgumentOutOfRangeException(nameof(maxValue), maxValue, "Max value must be larger or equal to 0.");
        return (int)Range((uint)maxValue);
    }

    /// <summary>
    /// Returns a number from <paramref name="minValue"/> to <paramref name="maxValue"/> − 1. If
    /// both are equal, returns it without a draw.
    /// </summary>
    public int Next(int minValue, int maxValue)
    {
        if (maxValue < minValue)
            throw new ArgumentOutOfRangeException(nameof(minValue), minValue, "Min value must be smaller than max value.");
        return unchecked(minValue + (int)Range((uint)maxValue - (uint)minValue));
    }

    /// <summary>
    /// Returns a number from 0 to <paramref name="maxValue"/> − 1, all equally
    /// likely. If the maximum is 0, returns 0 without a draw.
    /// </summary>
    public uint Range(uint maxValue)
    {
        if (maxValue == 0) return 0;
        var threshold = unchecked(0 - maxValue) % maxValue;
        uint sample;
        do sample = Sample();
        while (sample < threshold);
        return sample % maxValue;
    }

    /// <summary>Returns a number from 0 to 1, excluding 1.</summary>
    public double NextDouble() => Sample() * DoubleConversion;

    /// <summary>Returns a number from 0 to 1, including 1: the highest samples are rounded up to it.</summary>
    public float NextFloat() => (float)NextDouble();

    /// <summary>Returns a number from 0 to 1, excluding 1.</summary>
    public decimal NextDecimal() => Sample() * DecimalConversion;

    public void NextBytes(byte[] buffer)
    {
        ArgumentNullException.ThrowIfNull(buffer);
        Span<byte> sample = stackalloc byte[sizeof(uint)];
        for (var rest = buffer.AsSpan(); !rest.IsEmpty;)
        {
            BinaryPrimitives.WriteUInt32LittleEndian(sample, Sample());
            var count = Math.Min(sample.Length, rest.Length);
            sample[..count].CopyTo(rest);
            rest = rest[count..];
        }
    }

    public Rand Clone() => new(_state, _sequence);

    public override string ToString() => $"State: {State}, Increment: {EffectiveIncrement}";
}
