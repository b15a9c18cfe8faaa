using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics.X86;

namespace FixMath;

public readonly partial struct Fix64
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 operator +(Fix64 x, Fix64 y)
    {
        long sum = x.m_rawValue + y.m_rawValue;
        return ((x.m_rawValue ^ sum) & (y.m_rawValue ^ sum)) < 0 ? Saturated(x.m_rawValue) : new(sum);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 operator -(Fix64 x, Fix64 y)
    {
        long difference = x.m_rawValue - y.m_rawValue;
        return ((x.m_rawValue ^ y.m_rawValue) & (x.m_rawValue ^ difference)) < 0
            ? Saturated(x.m_rawValue)
            : new(difference);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 operator -(Fix64 x) => x.m_rawValue == MIN_VALUE ? MaxValue : new(-x.m_rawValue);

    /// <summary>Adds 1.0. Unlike the other operators it wraps around.</summary>
    public static Fix64 operator ++(Fix64 x) => new(x.m_rawValue + ONE);

    /// <summary>The product, rounded towards minus infinity.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 operator *(Fix64 x, Fix64 y)
    {
        // The low half is computed by a second multiplication: the 128-bit one returns it through memory, which is slower.
        long high = Math.BigMul(x.m_rawValue, y.m_rawValue, out _);
        long low = x.m_rawValue * y.m_rawValue;
        return high == (int)high
            ? new((high << FRACTIONAL_PLACES) | (long)((ulong)low >> FRACTIONAL_PLACES))
            : Saturated(x.m_rawValue ^ y.m_rawValue);
    }

    /// <summary>The quotient, rounded to the nearest raw unit, half a unit away from zero.</summary>
    public static Fix64 operator /(Fix64 x, Fix64 y)
    {
        if (y.m_rawValue == 0)
            throw new DivideByZeroException();

        // One extra bit, for rounding.
        const int Shift = FRACTIONAL_PLACES + 1;
        ulong dividend = Magnitude(x.m_rawValue), divisor = Magnitude(y.m_rawValue);
        long sign = (x.m_rawValue ^ y.m_rawValue) >> (NUM_BITS - 1);

        ulong upper = dividend >> (NUM_BITS - Shift);
        if (upper >= divisor)
            return Saturated(sign);

        long magnitude = (long)((DivideWide(upper, dividend << Shift, divisor) + 1) >> 1);
        return new((magnitude ^ sign) - sign);
    }

    /// <summary>The remainder of the raw values, with the sign of <paramref name="x"/>.</summary>
    public static Fix64 operator %(Fix64 x, Fix64 y) => Mod(x, y);

    /// <inheritdoc cref="op_Modulus"/>
    public static Fix64 Mod(Fix64 x, Fix64 y) =>
        // The processor raises an error for this division, because its quotient overflows.
        x.m_rawValue == MIN_VALUE && y.m_rawValue == -1 ? Zero : new(x.m_rawValue % y.m_rawValue);

    /// <summary>Wrapping sum. Sets <paramref name="overflow"/> on a carry into the sign and never clears it.</summary>
    public static long AddOverflowHelper(long x, long y, ref bool overflow)
    {
        long sum = x + y;
        overflow |= (x ^ y ^ sum) < 0;
        return sum;
    }

    /// <summary>Returns the number of zero bits above the highest set bit. The value must not be zero.</summary>
    public static int CountLeadingZeroes(ulong value) => BitOperations.LeadingZeroCount(value);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Fix64 Saturated(long sign) => new(sign < 0 ? MIN_VALUE : MAX_VALUE);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static ulong Magnitude(long value) => (ulong)(value < 0 ? -value : value);

    /// <summary>Divides a 128-bit dividend by a 64-bit divisor, which must be greater than the dividend's upper half.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static ulong DivideWide(ulong upper, ulong lower, ulong divisor)
    {
        if (upper == 0)
            return lower / divisor;
#pragma warning disable SYSLIB5004 // One processor instruction; the general division below gives the same, slower.
        if (X86Base.X64.IsSupported)
            return X86Base.X64.DivRem(lower, upper, divisor).Quotient;
#pragma warning restore SYSLIB5004
        return (ulong)(new UInt128(upper, lower) / divisor);
    }
}
