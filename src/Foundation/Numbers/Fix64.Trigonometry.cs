namespace FixMath;

public readonly partial struct Fix64
{
    public const int LUT_SIZE = 205887;
    private const int LastEntry = LUT_SIZE - 1;

    private static readonly long[] s_sinLut = Tabulate(Math.Sin, ONE);
    private static readonly long[] s_tanLut = Tabulate(Math.Tan, MAX_VALUE);
    private static readonly ulong[] s_atanFactors = AtanFactors();

    /// <summary>Sines of the angles from 0 to <see cref="HalfPi"/> as raw values, in equal steps.</summary>
    public static ReadOnlySpan<long> SinLut => s_sinLut;

    /// <summary>Tangents of the same angles as raw values.</summary>
    public static ReadOnlySpan<long> TanLut => s_tanLut;

    /// <summary>Table steps per radian.</summary>
    public static Fix64 LutInterval => FromRaw(562946081331096);

    private static Fix64 _atan2C => FromRaw(1202590842);

    private static long[] Tabulate(Func<double, double> function, long last)
    {
        var table = new long[LUT_SIZE];
        // The angle's order of operations decides the last bit of some tangents.
        for (int i = 0; i < LastEntry; i++)
            table[i] = (long)Math.Floor(function(Math.PI / 2 * i / LastEntry) * ONE);
        table[LastEntry] = last;
        return table;
    }

    /// <summary>Reduces an angle to the first quadrant and returns how the sine is mirrored there.</summary>
    public static long ClampSinValue(long angle, out bool flipHorizontal, out bool flipVertical)
    {
        // Full turns are subtracted in portions that halve each time, so that the rounding error of 2π does not accumulate.
        const long LargestPortion = 7244019458077122842;
        const long SmallestPortion = LargestPortion >> 28;
        long clamped = angle;
        for (long portion = LargestPortion; clamped is >= SmallestPortion or <= -SmallestPortion; portion >>= 1)
        {
            if (clamped >= portion || clamped <= -portion)
                clamped %= portion;
        }
        if (angle < 0)
            clamped += PI_TIMES_2;

        flipVertical = clamped >= PI;
        while (clamped >= PI)
            clamped -= PI;
        flipHorizontal = clamped >= PI_OVER_2;
        return flipHorizontal ? clamped - PI_OVER_2 : clamped;
    }

    public static Fix64 Sin(Fix64 x)
    {
        long clamped = ClampSinValue(x.m_rawValue, out bool flipHorizontal, out bool flipVertical);
        int index = Math.Min((int)(clamped >> 15), LastEntry);
        long sine = s_sinLut[flipHorizontal ? LastEntry - index : index];
        return new(flipVertical ? -sine : sine);
    }

    public static Fix64 Cos(Fix64 x) =>
        Sin(new(x.m_rawValue + (x.m_rawValue > 0 ? -PI - PI_OVER_2 : PI_OVER_2)));

    public static Fix64 Tan(Fix64 x)
    {
        long clamped = x.m_rawValue % PI;
        bool flip = clamped < 0;
        if (flip)
            clamped = -clamped;
        if (clamped > PI_OVER_2)
        {
            flip = !flip;
            clamped = PI - clamped;
        }

        Fix64 position = new Fix64(clamped) * LutInterval;
        Fix64 rounded = Round(position);
        Fix64 error = position - rounded;
        int index = (int)(rounded.m_rawValue >> FRACTIONAL_PLACES);
        Fix64 nearest = new(s_tanLut[index]);
        Fix64 second = new(s_tanLut[index + Sign(error)]);
        long tangent = nearest.m_rawValue + (error * FastAbs(nearest - second)).m_rawValue;
        return new(flip ? -tangent : tangent);
    }

    public static Fix64 Acos(Fix64 x)
    {
        if (x < -One || x > One)
            throw new ArgumentOutOfRangeException(nameof(x));
        if (x.m_rawValue == 0)
            return HalfPi;
        Fix64 result = Atan(Sqrt(One - x * x) / x);
        return x.m_rawValue < 0 ? result + Pi : result;
    }

    /// <summary>Computes the inverse tangent by Euler's series: z / (1 + z²) times the sum of the products of 2i·z² / ((2i + 1)(1 + z²)).</summary>
    public static Fix64 Atan(Fix64 z)
    {
        if (z.m_rawValue == 0)
            return Zero;
        bool negative = z.m_rawValue < 0;
        if (negative)
            z = -z;
        bool invert = z > One;
        if (invert)
            z = One / z;

        Fix64 square = z * z;
        Fix64 squarePlusOne = square + One;
        Fix64 result = new Fix64(AtanSeries((ulong)square.m_rawValue)) * z / squarePlusOne;
        if (invert)
            result = HalfPi - result;
        return negative ? -result : result;
    }

    /// <summary>
    /// Returns the sum of the series for a square of at most 1.0. Each factor is defined as a division rounded to a raw
    /// unit. To save time, all factors are multiples of one quotient with 32 extra bits. Only a factor that is too close
    /// to a rounding boundary, about one in a thousand million, is divided exactly.
    /// </summary>
    private static long AtanSeries(ulong square)
    {
        const uint MaxError = 4;
        long squarePlusOne = (long)square + ONE;
        ulong ratio = square == ONE ? ulong.MaxValue : DivideWide(2 * square, 0, (ulong)squarePlusOne);
        ulong[] factors = s_atanFactors;

        ulong term = ONE, sum = ONE;
        for (int i = 0; i < factors.Length; i++)
        {
            ulong wide = Math.BigMul(ratio, factors[i], out _) + ONE / 2;
            ulong factor = wide >> FRACTIONAL_PLACES;
            if ((uint)wide > uint.MaxValue - MaxError)
                factor = (ulong)(FromRaw((long)square * 2 * (i + 1)) / FromRaw(squarePlusOne * (2 * i + 3))).m_rawValue;
            term = term * factor >> FRACTIONAL_PLACES;
            if (term == 0)
                break;
            sum += term;
        }
        return (long)sum;
    }

    /// <summary>(i + 1) / (2i + 3) with 64 fraction bits.</summary>
    private static ulong[] AtanFactors()
    {
        var factors = new ulong[28];
        for (int i = 0; i < factors.Length; i++)
            factors[i] = (ulong)(((UInt128)(i + 1) << 64) / (ulong)(2 * i + 3));
        return factors;
    }

    /// <summary>Approximates the inverse tangent without a series, to about 0.005 rad.</summary>
    public static Fix64 FastAtan(Fix64 y)
    {
        if (Abs(y) < One)
            return y / (One + _atan2C * y * y);
        Fix64 result = HalfPi - y / (y * y + _atan2C);
        return y.m_rawValue < 0 ? result - Pi : result;
    }

    /// <summary>Returns the angle of the point (x, y), accurate to about 0.005 rad.</summary>
    public static Fix64 Atan2(Fix64 y, Fix64 x)
    {
        if (x.m_rawValue == 0)
            return y.m_rawValue > 0 ? HalfPi : y.m_rawValue == 0 ? Zero : -HalfPi;

        Fix64 z = y / x;
        Fix64 divisor = One + _atan2C * z * z;
        if (divisor == MaxValue)
            return y.m_rawValue < 0 ? -HalfPi : HalfPi;

        if (Abs(z) < One)
        {
            Fix64 angle = z / divisor;
            if (x.m_rawValue > 0)
                return angle;
            return y.m_rawValue < 0 ? angle - Pi : angle + Pi;
        }
        Fix64 steep = HalfPi - z / (z * z + _atan2C);
        return y.m_rawValue < 0 ? steep - Pi : steep;
    }
}
