using BenchmarkDotNet.Attributes;
using QVX;
using QVX.Customizer;
using QVX.Presentation;
using QVX.Presentation.Models;
using Vantra;

namespace Bench;

/// <summary>Builds the model of one car from its blueprint, with wheels, on one core. Target: 60 ms.</summary>
[MemoryDiagnoser]
public class CarModelBench
{
    private string _blueprint = "";

    [Params("pomlo_tik", "selvane_aurel", "brannock_drover")] public string Car = "";

    [GlobalSetup]
    public void Read() => _blueprint = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "cars", Car + ".json"));

    [Benchmark]
    public int Generate()
    {
        var modeler = new CarModeler(Blueprint.Parse(_blueprint));
        var wheels = modeler.BuildWheel(front: true, left: false).Rubber.VertexCount + modeler.BuildWheel(front: false, left: false).Rubber.VertexCount;
        return modeler.Build()[BodyPart.Hood][MaterialSlot.Paint].VertexCount + wheels;
    }
}

/// <summary>
/// One frame of two cars that race on the strip with all their effects, without rendering. Only the first use of an effect may
/// allocate, for its particles.
/// </summary>
[MemoryDiagnoser, InProcess, InvocationCount(FramesOfARace, 1)]
public class CarsFrameBench
{
    private const int FramesToStart = 420, FramesOfARace = 480;

    private GameHost _host = null!;

    [GlobalSetup]
    public void Build()
    {
        GameApp.Register();
        _host = new("bench", 64, 36, offscreen: true);
        StartRace();
        var cars = Scenes.FindAll<CarGeometry>().ToList();
        var triangles = cars.Sum(car => car.Object.GetAllBelow<MeshRenderer>().Sum(renderer => renderer.Mesh!.Indices.Length / 3));
        Console.WriteLine($"{cars.Count} cars, {triangles} triangles, {GC.GetTotalMemory(true) >> 20} MB managed, strip included");
    }

    [IterationSetup]
    public void StartRace()
    {
        Scenes.Load("Show/Launch");
        for (var i = 0; i < FramesToStart; i++) Frame();
    }

    [GlobalCleanup]
    public void End() => _host.Dispose();

    [Benchmark]
    public void Frame() => _host.Step(1 / 60.0, draws: false);
}
