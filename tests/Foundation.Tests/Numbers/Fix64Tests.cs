using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using FixMath;

namespace Foundation.Tests;

// Results are compared as raw values, on which client, server and replays have to agree.
public class Fix64Tests
{
    private const long One = Fix64.ONE;
    private const long Half = One / 2;
    private const long Max = long.MaxValue;
    private const long Min = long.MinValue;

    public static TheoryData<string, Fix64, long> Results => new()
    {
        { "MaxValue + 1 unit", Fix64.MaxValue + Raw(1), Max },
        { "MinValue - 1 unit", Fix64.MinValue - Raw(1), Min },
        { "0 - MinValue", Fix64.Zero - Fix64.MinValue, Max },
        { "-MinValue", -Fix64.MinValue, Max },
        { "Abs MinValue", Fix64.Abs(Fix64.MinValue), Max },
        { "FastAbs MinValue", Fix64.FastAbs(Fix64.MinValue), Min },

        { "-1 unit * 0.5", Raw(-1) * Raw(Half), -1 },
        { "1 unit * 0.5", Raw(1) * Raw(Half), 0 },
        { "MaxValue * 2", Fix64.MaxValue * new Fix64(2), Max },
        { "MinValue * -1", Fix64.MinValue * new Fix64(-1), Max },
        { "MinValue * 1", Fix64.MinValue * Fix64.One, Min },
        { "-3 * 3", new Fix64(-3) * new Fix64(3), -9 * One },
        { "1 unit / 2", Raw(1) / new Fix64(2), 1 },
        { "-1 unit / 2", Raw(-1) / new Fix64(2), -1 },
        { "2 / 3", new Fix64(2) / new Fix64(3), 2863311531 },
        { "MaxValue / 0.5", Fix64.MaxValue / Raw(Half), Max },
        { "MinValue / -1", Fix64.MinValue / new Fix64(-1), Max },
        { "1 / MaxValue", Fix64.One / Fix64.MaxValue, 2 },
        { "MinValue mod -1 unit", Fix64.Mod(Fix64.MinValue, Raw(-1)), 0 },

        { "Round 2.5", Fix64.Round(Raw(5 * Half)), 2 * One },
        { "Round 3.5", Fix64.Round(Raw(7 * Half)), 4 * One },
        { "Round -2.5", Fix64.Round(Raw(-5 * Half)), -2 * One },
        { "Round -0.5", Fix64.Round(Raw(-Half)), 0 },
        { "Ceiling -0.5", Fix64.Ceiling(Raw(-Half)), 0 },
        { "Floor -0.5", Fix64.Floor(Raw(-Half)), -One },

        { "Sqrt 0", Fix64.Sqrt(Fix64.Zero), 0 },
        { "Sqrt 1 unit", Fix64.Sqrt(Raw(1)), 65536 },
        { "Sqrt 2", Fix64.Sqrt(new Fix64(2)), 6074001000 },
        { "Sqrt MaxValue", Fix64.Sqrt(Fix64.MaxValue), 199032864766430 },
        { "Log2 8", Fix64.Log2(new Fix64(8)), 3 * One },
        { "Ln 10", Fix64.Ln(new Fix64(10)), 9889527667 },
        { "Pow2 10", Fix64.Pow2(new Fix64(10)), 1024 * One },
        { "Pow2 31", Fix64.Pow2(new Fix64(31)), Max },
        { "Pow2 -40", Fix64.Pow2(new Fix64(-40)), 2 },
        { "Pow(2, 0.5)", Fix64.Pow(new Fix64(2), Raw(Half)), 6074000998 },
        { "Exp 0", Fix64.Exp(Fix64.Zero), One },
        { "Exp 1", Fix64.Exp(Fix64.One), 11674931550 },
        { "Exp -1", Fix64.Exp(-Fix64.One), 1580030169 },

        { "Sin HalfPi", Fix64.Sin(Fix64.HalfPi), One },
        { "Sin Pi", Fix64.Sin(Fix64.Pi), 0 },
        { "Sin 1", Fix64.Sin(Fix64.One), 3614106321 },
        { "Sin 30 degrees", Fix64.Sin(Raw(2248839617)), 2147493107 },
        { "Sin MaxValue", Fix64.Sin(Fix64.MaxValue), -4171748467 },
        { "Sin -1 unit", Fix64.Sin(Raw(-1)), 0 },
        { "Cos Pi", Fix64.Cos(Fix64.Pi), -One },
        { "Cos HalfPi", Fix64.Cos(Fix64.HalfPi), 0 },
        { "Cos 2", Fix64.Cos(new Fix64(2)), -1787331186 },
        { "Tan 45 degrees", Fix64.Tan(Raw(3373259426)), 4294967295 },
        { "Tan HalfPi", Fix64.Tan(Fix64.HalfPi), 9223372034707423230 },
        { "Tan 2", Fix64.Tan(new Fix64(2)), -9384674751 },
        { "Atan 1", Fix64.Atan(Fix64.One), 3373259411 },
        { "Atan 0.5", Fix64.Atan(Raw(Half)), 1991351314 },
        { "Acos 1", Fix64.Acos(Fix64.One), 0 },
        { "Acos 0", Fix64.Acos(Fix64.Zero), Fix64.PI_OVER_2 },
        { "Acos -1", Fix64.Acos(-Fix64.One), Fix64.PI },
        { "Acos -0.3", Fix64.Acos((Fix64)(-0.3)), 8055163834 },
        { "Atan2(1, 1)", Fix64.Atan2(Fix64.One, Fix64.One), 3391075651 },
        { "Atan2(0, -1)", Fix64.Atan2(Fix64.Zero, -Fix64.One), Fix64.PI },
        { "Atan2(-1, 0)", Fix64.Atan2(-Fix64.One, Fix64.Zero), -Fix64.PI_OVER_2 },
        { "Atan2(1, -2)", Fix64.Atan2(Fix64.One, new Fix64(-2)), 11486043640 },
        { "Atan2(-3, 1)", Fix64.Atan2(new Fix64(-3), Fix64.One), -5358059597 },

        { "from single 0.02", (Fix64)0.02f, 85899344 },
        { "from double 0.02", (Fix64)0.02, 85899345 },
        { "from decimal e", (Fix64)2.7182818284590452353602874714m, Fix64.E.RawValue },
        { "Rad2Deg", new Fix64(180) / Fix64.Pi, Fix64.Rad2Deg.RawValue },
        { "Deg2Rad", Fix64.Pi / new Fix64(180), Fix64.Deg2Rad.RawValue },
        { "LutInterval", new Fix64(Fix64.LUT_SIZE - 1) / Fix64.HalfPi, Fix64.LutInterval.RawValue },
    };

    [Theory]
    [MemberData(nameof(Results))]
    public void Results_are_the_same_to_the_last_bit(string operation, Fix64 result, long raw)
    {
        Assert.NotNull(operation);
        Assert.Equal(raw, result.RawValue);
    }

    [Fact]
    public void Products_quotients_and_roots_are_exact_up_to_their_rounding()
    {
        var random = new Random(1);
        for (int i = 0; i < 200_000; i++)
        {
            long x = Any(), y = Any();
            BigInteger product = (BigInteger)x * y >> 32;
            Assert.Equal((long)BigInteger.Clamp(product, Min, Max), (Raw(x) * Raw(y)).RawValue);

            if (y == 0)
                continue;
            BigInteger magnitude = ((BigInteger.Abs(x) << 33) / BigInteger.Abs(y) + 1) >> 1;
            BigInteger quotient = (x ^ y) < 0 ? -magnitude : magnitude;
            Assert.Equal((long)BigInteger.Clamp(quotient, Min, Max), (Raw(x) / Raw(y)).RawValue);

            // Above 2^30, the square root is rounded differently.
            BigInteger root = Fix64.Sqrt(Raw(x & (Max >> 1))).RawValue;
            BigInteger square = (BigInteger)(x & (Max >> 1)) << 32;
            Assert.True(root * (root - 1) < square || root == 0, $"the root of {x} is too large");
            Assert.True(square <= root * (root + 1), $"the root of {x} is too small");
        }

        // Covers all magnitudes equally, and both sides of each power of two.
        long Any() => (random.NextInt64(Min, Max) >> random.Next(64)) + random.Next(-1, 2);
    }

    // The reference divides in every term of the series.
    [Fact]
    public void The_inverse_tangent_rounds_every_term_of_its_series()
    {
        var random = new Random(1);
        for (int i = 0; i < 20_000; i++)
        {
            var z = Raw(random.NextInt64(1, One));
            Fix64 square = z * z, squarePlusOne = square + Fix64.One;
            Fix64 sum = Fix64.One, term = Fix64.One;
            for (int n = 1; n <= 28; n++)
            {
                term *= square * new Fix64(2 * n) / (squarePlusOne * new Fix64(2 * n + 1));
                sum += term;
            }
            Assert.Equal(sum * z / squarePlusOne, Fix64.Atan(z));
        }
    }

    [Fact]
    public void Tables_are_the_same_on_every_machine()
    {
        Assert.Equal("c961c966d351773f613616cbb593e8b4c55de47d1d39b6c9d8cc3f6d4a0b58a3", Digest(Fix64.SinLut));
        Assert.Equal("335db3ae988eb72adf47fd97ca02052af3cb407cfff3d3954f6d10ab94850eda", Digest(Fix64.TanLut));

        static string Digest(ReadOnlySpan<long> table) =>
            Convert.ToHexStringLower(SHA256.HashData(MemoryMarshal.AsBytes(table)));
    }

    [Fact]
    public void Undefined_results_throw()
    {
        Assert.Throws<DivideByZeroException>(() => Fix64.One / Fix64.Zero);
        Assert.Throws<DivideByZeroException>(() => Fix64.Pow(Fix64.Zero, -Fix64.One));
        Assert.Throws<ArgumentOutOfRangeException>(() => Fix64.Sqrt(Raw(-1)));
        Assert.Throws<ArgumentOutOfRangeException>(() => Fix64.Ln(Fix64.Zero));
        Assert.Throws<ArgumentOutOfRangeException>(() => Fix64.Acos(Raw(One + 1)));
    }

    [Theory]
    [InlineData(1, "0.0000000002")]
    [InlineData(One, "1")]
    [InlineData(-5 * Half, "-2.5")]
    public void Text_is_the_same_in_every_language(long raw, string text)
    {
        CultureInfo before = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        try
        {
            Assert.Equal(text, Raw(raw).ToString());
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    private static Fix64 Raw(long value) => Fix64.FromRaw(value);
}
