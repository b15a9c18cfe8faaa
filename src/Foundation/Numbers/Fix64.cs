using System.Globalization;
using System.Runtime.CompilerServices;

namespace FixMath;

/// <summary>
/// A signed number with 32 integer and 32 fraction bits: the number type of the whole car physics. Client, server and
/// replay must agree on every bit, so each operation's rounding and saturation is part of its contract.
/// </summary>
public readonly partial struct Fix64 : IEquatable<Fix64>, IComparable<Fix64>
{
    public const long MAX_VALUE = long.MaxValue;
    public const long MIN_VALUE = long.MinValue;
    public const int NUM_BITS = 64;
    public const int FRACTIONAL_PLACES = 32;
    public const long ONE = 1L << FRACTIONAL_PLACES;
    public const long PI_TIMES_2 = 26986075409;
    public const long PI = 13493037704;
    public const long PI_OVER_2 = 6746518852;
    public const long LN2 = 2977044471;
    public const long LOG2MAX = 31 * ONE;
    public const long LOG2MIN = -32 * ONE;

    /// <summary>The value of one raw unit.</summary>
    public const decimal Precision = 0.00000000023283064365386962890625m;

    private readonly long m_rawValue;

    // Not public: new Fix64(5L) would be 5 raw units where new Fix64(5) is 5.0.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Fix64(long rawValue) => m_rawValue = rawValue;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Fix64(int value) => m_rawValue = (long)value << FRACTIONAL_PLACES;

    public long RawValue
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => m_rawValue;
    }

    // Properties, not fields, so that the JIT folds them into the formulas that use them.
    public static Fix64 MaxValue => new(MAX_VALUE);
    public static Fix64 MinValue => new(MIN_VALUE);
    public static Fix64 One => new(ONE);
    public static Fix64 Zero => default;
    public static Fix64 E => FromRaw(11674931554);

    /// <summary>Zero raw units, not one: no magnitude is ever below it.</summary>
    public static Fix64 Epsilon => default;

    public static Fix64 Pi => new(PI);
    public static Fix64 HalfPi => new(PI_OVER_2);
    public static Fix64 TwoPi => new(PI_TIMES_2);
    public static Fix64 Rad2Deg => FromRaw(246083499217);
    public static Fix64 Deg2Rad => FromRaw(74961321);
    public static Fix64 PiInv => FromRaw(1367130551);
    public static Fix64 PiOver2Inv => FromRaw(2734261102);
    public static Fix64 Log2Max => new(LOG2MAX);
    public static Fix64 Log2Min => new(LOG2MIN);
    public static Fix64 Ln2 => new(LN2);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fix64 FromRaw(long rawValue) => new(rawValue);

    public static explicit operator Fix64(long value) => new(value << FRACTIONAL_PLACES);
    public static explicit operator long(Fix64 value) => value.m_rawValue >> FRACTIONAL_PLACES;

    // The products below are truncated towards zero, so 0.02f and 0.02 are different numbers here.
    public static explicit operator Fix64(float value) => new((long)(value * ONE));
    public static explicit operator float(Fix64 value) => value.m_rawValue * (1f / ONE);
    public static explicit operator Fix64(double value) => new((long)(value * ONE));
    public static explicit operator double(Fix64 value) => value.m_rawValue * (1d / ONE);
    public static explicit operator Fix64(decimal value) => new((long)(value * ONE));
    public static explicit operator decimal(Fix64 value) => value.m_rawValue / (decimal)ONE;

    public static bool operator ==(Fix64 x, Fix64 y) => x.m_rawValue == y.m_rawValue;
    public static bool operator !=(Fix64 x, Fix64 y) => x.m_rawValue != y.m_rawValue;
    public static bool operator <(Fix64 x, Fix64 y) => x.m_rawValue < y.m_rawValue;
    public static bool operator >(Fix64 x, Fix64 y) => x.m_rawValue > y.m_rawValue;
    public static bool operator <=(Fix64 x, Fix64 y) => x.m_rawValue <= y.m_rawValue;
    public static bool operator >=(Fix64 x, Fix64 y) => x.m_rawValue >= y.m_rawValue;

    public bool Equals(Fix64 other) => m_rawValue == other.m_rawValue;
    public override bool Equals(object? obj) => obj is Fix64 other && Equals(other);
    public override int GetHashCode() => (int)m_rawValue ^ (int)(m_rawValue >> 32);
    public int CompareTo(Fix64 other) => m_rawValue.CompareTo(other.m_rawValue);
    public override string ToString() => ((decimal)this).ToString("0.##########", CultureInfo.InvariantCulture);
}
