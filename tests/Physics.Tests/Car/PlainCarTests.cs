using System.Diagnostics;
using Plugins.Vyro.Common.Models;
using Vyro;
using Vyro.Internal;

namespace Physics.Tests;

/// <summary>All cars of a process follow the same rules, so the plain ones have one of their own.</summary>
public class PlainCarTests
{
    [Fact]
    public void Rules_stay_once_there_is_a_car()
    {
        CommonCar car = Stall();
        Assert.False(car.PhysCar.isEngineWorks);
        Assert.Throws<InvalidOperationException>(() => Car.extended = false);

        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-explicit", "only", "-method", $"{typeof(PlainCarTests).FullName}.{nameof(A_plain_engine_never_stalls)}"])
        {
            RedirectStandardOutput = true,
        };
        using var other = Process.Start(start)!;
        string report = other.StandardOutput.ReadToEnd();
        other.WaitForExit();
        Assert.True(other.ExitCode == 0 && report.Contains("Total: 1"), report);
    }

    /// <summary>Only in its own process.</summary>
    [Fact(Explicit = true)]
    public void A_plain_engine_never_stalls()
    {
        Car.extended = false;
        CommonCar car = Stall();
        Assert.True(car.PhysCar.isEngineWorks);
    }

    private static CommonCar Stall()
    {
        CommonCar car = TestCar.Build();
        car.Rpm = 50;
        Simulator.Instance.Update(car);
        return car;
    }
}
