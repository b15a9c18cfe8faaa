using System.Numerics;
using BenchmarkDotNet.Attributes;
using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro;
using Vyro.Internal;

namespace Bench;

/// <summary>One step of one car at full throttle. Target: 40 µs, and nothing allocated.</summary>
[MemoryDiagnoser]
public class CarStepBench
{
    private CommonCar _car = null!;

    [Params(false, true)]
    public bool SimpleWheels { get; set; }

    [GlobalSetup]
    public void Build()
    {
        var desc = new CarDesc { simpleWheels = SimpleWheels };
        Vector3[] mounts =
            [new(-0.75f, 0.45f, 1.3f), new(0.75f, 0.45f, 1.3f), new(-0.75f, 0.45f, -1.3f), new(0.75f, 0.45f, -1.3f)];
        // The car faces along the world's x axis.
        _car = new CommonCar(desc, mounts, new(0, 0, -1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1));
        _car.PhysCar.SetAlignPlane(new Plane(Vector3.UnitZ, 0), true);
        _car.PrewarmPhysics(100);
    }

    [Benchmark]
    public void Step()
    {
        _car.PhysCar.Engine.Accelerator.InputRawValue(Fix64.ONE);
        Simulator.Instance.Update(_car);
    }
}
