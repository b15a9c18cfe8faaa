using System.Diagnostics;
using Plugins.Vyro.Common.Models;
using Vyro;
using Vyro.Internal;

namespace Physics.Tests;

/// <summary>All cars of a process share the same rules, so simplified cars are tested in a process of their own.</summary>
public class PlainCarTests
{
    [Fact]
    public void Rules_cannot_change_once_a_car_exists()
    {
        CommonCar car = Stall();
        Assert.False(car.PhysCar.isEngineWorks);
        Assert.Throws<InvalidOperationException>(() => Car.extended = false);

        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-explicit", "only", "-method", $"{typeof(PlainCarTests).FullName}.{nameof(A_simplified_engine_never_stalls)}"])
        {
            RedirectStandardOutput = true,
        };
        using var other = Process.Start(start)!;
        string report = other.StandardOutput.ReadToEnd();
        other.WaitForExit();
        Assert.True(other.ExitCode == 0 && report.Contains("Total: 1"), report);
    }

    /// <summary>Must run in its own process.</summary>
    [Fact(Explicit = true)]
    public void A_simplified_engine_never_stalls()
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
