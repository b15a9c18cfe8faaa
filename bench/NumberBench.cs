/*
 * Times single operations of Fix64. Each benchmark hands a lambda to Run, which applies it to 1000
 * neighbouring pairs from the array that Fill prepared; the library divides the time by that
 * count.
 */
using BenchmarkDotNet.Attributes;
using FixMath;

namespace Bench;

/// <summary>Operations of the fixed-point number, each over the same thousand values.</summary>
public class NumberBench
{
    private const int Count = 1000;
    /// <summary>
    /// One value more than Count, as the last pair reads elements 999 and 1000.
    /// </summary>
    private readonly Fix64[] _values = new Fix64[Count + 1];

    [GlobalSetup]
    public void Fill()
    {
        // The fixed seed repeats the same values in each run. Raw values start at 1, so Divide
        // never meets a zero.
        var random = new Random(1);
        for (int i = 0; i < _values.Length; i++)
            _values[i] = Fix64.FromRaw(random.NextInt64(1, 20 * Fix64.ONE));
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public long Multiply() => Run(static (x, y) => x * y);

    [Benchmark(OperationsPerInvoke = Count)]
    public long Divide() => Run(static (x, y) => x / y);

    [Benchmark(OperationsPerInvoke = Count)]
    public long Sqrt() => Run(static (x, _) => Fix64.Sqrt(x));

    [Benchmark(OperationsPerInvoke = Count)]
    public long Sin() => Run(static (x, _) => Fix64.Sin(x));

    [Benchmark(OperationsPerInvoke = Count)]
    public long Atan() => Run(static (x, _) => Fix64.Atan(x));

    [Benchmark(OperationsPerInvoke = Count)]
    public long Exp() => Run(static (x, _) => Fix64.Exp(x));

    /// <summary>
    /// Returning the sum keeps the results in use, so the work cannot be optimised away. Each
    /// figure includes a delegate call.
    /// </summary>
    private long Run(Func<Fix64, Fix64, Fix64> operation)
    {
        long sum = 0;
        for (int i = 0; i < Count; i++)
            sum += operation(_values[i], _values[i + 1]).RawValue;
        return sum;
    }
}
