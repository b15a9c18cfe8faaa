using System.Numerics;
using FixMath;
using Q2X.Dealer;
using QVX.Customizer;
using QVX.Race;
using QVX.Render;
using QVX.Sound;
using Vantra;
using Vyro;

namespace QVX.Tests;

public sealed class WorldTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TwoFingersScaleADecalAndTheRemainingOneDragsOnWithoutAJump(bool hasGamepad)
    {
        var input = new DecalEditInputWrapper(hasGamepad);
        Touch((1, TouchPhase.Began, 100), (2, TouchPhase.Began, 200));
        Touch((1, TouchPhase.Moved, 100), (2, TouchPhase.Moved, 300));
        Assert.Equal(2, input.Scale);
        Touch((1, TouchPhase.Ended, 100), (2, TouchPhase.Stationary, 300));
        Assert.True(input.Move(out var from, out var to));
        Assert.Equal(from, to);
        Touch();
        Assert.Equal(1, input.Scale);

        void Touch(params (int Id, TouchPhase Phase, float X)[] fingers)
        {
            foreach (var (id, phase, x) in fingers) Input.Feed(new(InputKind.Touch) { Touch = new(id, new(x, 0), phase) });
            _loop.Step(1 / 60.0);
            input.Update();
        }
    }

    [Fact]
    public void TheEndOfATunnelReportsEachCarThatArrives()
    {
        var seen = new List<TunnelTriger.TriggerType>();
        var end = new TunnelTriger { Bounds = new(default, new(1)), triggerType = TunnelTriger.TriggerType.Exit };
        end.OnEnter += seen.Add;
        var car = new SceneObject("car") { new CarTrigger { Bounds = new(default, new(1)) } };
        Scenes.Active.Add(new SceneObject("tunnel") { end }, car);
        foreach (var x in (float[])[5, 1, 0, -5, 0])
        {
            car.Transform.Position = new(x, 0, 0);
            Run(.04);
        }
        Assert.Equal([TunnelTriger.TriggerType.Exit, TunnelTriger.TriggerType.Exit], seen);
    }

    [Fact]
    public void ADragIsAppliedOnceToAllAxesOfTheOrbit()
    {
        var mapper = new CameraInputMapper();
        Scenes.Active.Add(new SceneObject("orbit") { mapper });
        Input.Feed(InputEvent.Down(new(100, 100)));
        _loop.Step(.05);
        Assert.Equal(0, mapper.GetInputAxis("Mouse X")); // an orbit camera reads the axes in every frame
        Input.Feed(InputEvent.Move(new(120, 95)));
        _loop.Step(.05);

        Assert.Equal((2, -.5f, 0), (mapper.GetInputAxis("Mouse X"), mapper.GetInputAxis("Mouse Y"), mapper.GetInputAxis("Zoom")));
        Assert.Equal(2, OrbitFollow.GetInputAxis("Mouse X"));

        mapper.Object.SetActive(false); // for example because of a popup
        Input.Feed(InputEvent.Move(new(900, 95)));
        _loop.Step(.05);
        mapper.Object.SetActive(true);
        Assert.Equal(0, mapper.GetInputAxis("Mouse X"));
    }

    [Fact]
    public void AnOrbitStaysWithinItsLimits()
    {
        var camera = new Camera();
        var mover = new GarageCameraMover { MainCamera = camera };
        Scenes.Active.Add(new SceneObject("view") { camera, mover, new ClampFreeLookAxis { XAxisBounds = new(-30, 30), YAxisBounds = new(5, 40) } });
        mover.Init(Vector3.Zero, 5, 80, -50, 40, new(.5f));
        Run(.05);
        Assert.Equal((40, -30), (mover.DesiredPolar, mover.DesiredAzimuth));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ACompactMeshIsRestored(bool withNormals)
    {
        var mesh = new Mesh
        {
            Positions = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY],
            Uv0 = [Vector2.Zero, Vector2.UnitX, Vector2.UnitY],
            Normals = [Vector3.UnitY, Vector3.UnitY, 1.001f * Vector3.UnitY], // the last one is not exactly normalised
        };
        mesh.SetIndices([0, 2, 1]);

        var container = new MeshUtils.SerializableCompactMeshContainer(mesh, withNormals);
        Assert.Equal([2 << 16, 1], container.Triangles);

        var back = container.Mesh!;
        Assert.Equal(mesh.Positions, back.Positions);
        Assert.Equal(mesh.Indices, back.Indices);
        if (withNormals) Assert.Equal(1, back.Normals[2].Y, .0001f);
        else Assert.True(back.Normals.IsEmpty);
        Assert.Null(new MeshUtils.SerializableCompactMeshContainer(new Mesh(), withNormals).Mesh);
        Assert.Throws<ArgumentException>(() => new MeshUtils.SerializableCompactMeshContainer(new Mesh { Positions = new Vector3[70_000] }, withNormals));
    }

    /// <summary>Shadows of props fall on the ground.</summary>
    [Theory]
    [InlineData("World/Strip")]
    [InlineData("World/Garage")]
    public void EveryWorldHasItsGroundAtTheHeightOfTheRoad(string scene)
    {
        Catalogue.Add(typeof(WorldScenes).Assembly);
        Assert.True(Scenes.Load(scene));
        var (hit, tracer) = (new RayTraceInfo(), new DefaultRayTracer(Layers.Mask(Layers.Define("Road"))));
        Assert.True(tracer.RayTrace(new((Fix64)1, (Fix64)2, (Fix64)1), new((Fix64)1, (Fix64)(-1), (Fix64)1), ref hit));
        Assert.Equal(0, (float)hit.target.Y, .01f);
    }

    [Fact]
    public void AnEngineSoundFadesOutUnlessItIsRestarted()
    {
        Catalogue.Add(typeof(WorldScenes).Assembly);
        var car = CarBuilder.NewCar("kettra_boxen", true, false, false).Create().Vyro!;
        var (starter, sound) = (new GarageEngineStarter(), new CarSound());
        Scenes.Active.Add(new SceneObject("garage") { starter, sound });
        starter.StartEngine(car, sound);
        Run(1);
        starter.Accelerate(1);
        Run(1);
        var revs = car.Rpm;

        starter.StopEngine();
        Run(2);
        Assert.InRange(car.Rpm, 1, revs * .7f);
        starter.StartEngine(car, sound);
        Run(2);
        Assert.True(car.Ignition);
        starter.StopEngine();
        Run(3.1);
        Assert.False(car.Ignition);
    }

    [Fact]
    public void ParticlesAreOnlyDrawnIfThereAreAny()
    {
        Catalogue.Add(typeof(WorldScenes).Assembly);
        var smoke = new ParticleSystem { Material = new("World/Smoke"), PlaysAtStart = false, StartLifetime = .1f };
        var place = new SceneObject("smoke") { smoke, new ParticleSystemOptimizer() };
        Scenes.Active.Add(place);
        AssertIsDrawn(false);
        smoke.Play();
        AssertIsDrawn(true);
        smoke.Stop();
        AssertIsDrawn(false);
        place.SetActive(false);
        place.SetActive(true);
        AssertIsDrawn(false);

        void AssertIsDrawn(bool isDrawn)
        {
            Run(.3);
            Assert.Equal(isDrawn, smoke.Renderer.Enabled);
        }
    }

    private void Run(double seconds)
    {
        for (var time = .0; time < seconds; time += .02) _loop.Step(.02);
    }
}
