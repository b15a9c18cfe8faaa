using System.Runtime.CompilerServices;

namespace FixMath;

public readonly partial struct Fix64
{
    private const long FractionMask = ONE - 1;
    private static readonly Fix64 s_log2E = Log2(E);

    public static int Sign(Fix64 x) => Math.Sign(x.m_rawValue);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 Abs(Fix64 x) => x.m_rawValue < 0 ? -x : x;

    /// <summary>Like <see cref="Abs"/>, but leaves <see cref="MinValue"/> as it is.</summary>
    public static Fix64 FastAbs(Fix64 x)
    {
        long mask = x.m_rawValue >> (NUM_BITS - 1);
        return new((x.m_rawValue + mask) ^ mask);
    }

    public static Fix64 Floor(Fix64 x) => new(x.m_rawValue & ~FractionMask);

    public static Fix64 Ceiling(Fix64 x) => (x.m_rawValue & FractionMask) == 0 ? x : Floor(x) + One;

    /// <summary>Rounds to the nearest integer, and to the even one if two are equally near.</summary>
    public static Fix64 Round(Fix64 x)
    {
        const long Half = ONE / 2;
        long fraction = x.m_rawValue & FractionMask;
        bool up = fraction > Half || (fraction == Half && (x.m_rawValue & ONE) != 0);
        return up ? Floor(x) + One : Floor(x);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 Min(Fix64 x, Fix64 y) => x < y ? x : y;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 Max(Fix64 x, Fix64 y) => y < x ? x : y;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 Clamp(Fix64 value, Fix64 min, Fix64 max) => value < min ? min : max < value ? max : value;

    public static Fix64 Lerp(Fix64 from, Fix64 to, Fix64 t) => from + (to - from) * t;

    public static Fix64 Sqrt(Fix64 x)
    {
        long raw = x.m_rawValue;
        if (raw < 0)
            throw OutOfDomain("Negative value passed to Sqrt", $"x:{x}");
        if (raw >= 1L << 62)
            return SqrtByDigits((ulong)raw);

        // The floating-point root is off by less than one unit here. The remainder, which is small enough to be correct despite
        // the wrapping products, tells in which direction. So the result does not depend on floating point.
        long root = (long)(Math.Sqrt(raw) * (1 << (FRACTIONAL_PLACES / 2)) + 0.5);
        long remainder = (raw << FRACTIONAL_PLACES) - root * root;
        if (remainder > root)
            root++;
        else if (remainder <= -root && root != 0)
            root--;
        return new(root);
    }

    /// <summary>
    /// Computes the root digit by digit, for the largest numbers. The second pass rounds
    /// them differently, and every copy of the game has to do the same.
    /// </summary>
    private static Fix64 SqrtByDigits(ulong num)
    {
        ulong result = 0;
        ulong bit = 1UL << (NUM_BITS - 2);
        while (bit > num)
            bit >>= 2;

        for (int pass = 0; pass < 2; pass++)
        {
            for (; bit != 0; bit >>= 2)
            {
                if (num >= result + bit)
                {
                    num -= result + bit;
                    result = (result >> 1) + bit;
                }
                else
                {
                    result >>= 1;
                }
            }

            if (pass == 1)
                break;
            if (num > uint.MaxValue)
            {
                // Too large to shift: subtract half a unit in advance.
                num = ((num - result) << FRACTIONAL_PLACES) - (1UL << 31);
                result = (result << FRACTIONAL_PLACES) + (1UL << 31);
            }
            else
            {
                num <<= FRACTIONAL_PLACES;
                result <<= FRACTIONAL_PLACES;
            }
            bit = 1UL << 30;
        }

        return new((long)(num > result ? result + 1 : result));
    }

    public static Fix64 Log2(Fix64 x)
    {
        if (x.m_rawValue <= 0)
            throw OutOfDomain("Non-positive value passed to Ln", "x");

        // Normalise the number to 1..2. The number of shifts is the integer part of the result.
        int exponent = NUM_BITS - 1 - FRACTIONAL_PLACES - CountLeadingZeroes((ulong)x.m_rawValue);
        long mantissa = exponent < 0 ? x.m_rawValue << -exponent : x.m_rawValue >> exponent;
        long result = exponent * ONE;

        // Each squaring yields one more binary digit. The square is below 4, so it needs no saturation.
        for (long digit = ONE / 2; digit != 0; digit >>= 1)
        {
            ulong high = Math.BigMul((ulong)mantissa, (ulong)mantissa, out ulong low);
            mantissa = (long)((high << FRACTIONAL_PLACES) | (low >> FRACTIONAL_PLACES));
            if (mantissa < 2 * ONE)
                continue;
            mantissa >>= 1;
            result += digit;
        }
        return new(result);
    }

    public static Fix64 Ln(Fix64 x) => Log2(x) * Ln2;

    /// <summary>Two to the power of <paramref name="x"/>.</summary>
    public static Fix64 Pow2(Fix64 x)
    {
        if (x.m_rawValue == 0)
            return One;
        bool negative = x.m_rawValue < 0;
        if (negative)
            x = -x;
        if (x == One)
            return negative ? new(ONE / 2) : new(2 * ONE);
        if (x >= Log2Max)
            return negative ? One / MaxValue : MaxValue;

        // The power series of the fraction, then the whole part as a shift.
        // Neither factor exceeds 1.0, so the products need no saturation.
        ulong fraction = (ulong)(x.m_rawValue & FractionMask);
        ulong sum = ONE, term = ONE;
        for (uint i = 1; term != 0; i++)
        {
            term = (fraction * term >> FRACTIONAL_PLACES) * LN2 >> FRACTIONAL_PLACES;
            term = (2 * term / i + 1) >> 1;
            sum += term;
        }
        Fix64 result = new((long)sum << (int)(x.m_rawValue >> FRACTIONAL_PLACES));
        return negative ? One / result : result;
    }

    public static Fix64 Pow(Fix64 value, Fix64 exponent)
    {
        if (value == One || exponent.m_rawValue == 0)
            return One;
        if (value.m_rawValue == 0)
            return exponent.m_rawValue < 0 ? throw new DivideByZeroException() : Zero;
        return Pow2(exponent * Log2(value));
    }

    public static Fix64 Exp(Fix64 x) => Pow2(x * s_log2E);

    private static ArgumentOutOfRangeException OutOfDomain(string fault, string argument) => new(fault, argument);
}
