using Q2X.Dealer;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using Vantra;

namespace QVX.Tests;

public sealed class CarPlatformTests : IDisposable
{
    private readonly GameStage _stage = new();
    private readonly CarPlatform _platform = new();
    private readonly SceneObject _turntable;
    private readonly DemoPlayer _player = new(TestContent.Balance, "kettra_boxen", "mizara_kado", "tessik_nimbo");

    public CarPlatformTests()
    {
        Services.Set<UserData>(_player);
        Scenes.Active.Add(_turntable = new("turntable") { new SceneObject("platform") { _platform } });
    }

    private CarState Car => _player.Game.Cars[0].State;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void ANewLookIsAppliedToTheVisibleCarButOtherWheelsNeedANewCar()
    {
        _platform.Set(Car);
        var shown = _platform.CarData!.Root;

        Car.Customization = Car.Customization with { PaintColor = "#FF0000FF", UnderglowColor = "#00FF00FF" };
        _platform.Set(Car);
        Assert.Same(shown, _platform.CarData!.Root);
        Assert.True(_platform.CarData.Geometry!.HasUnderglow);

        Car.Customization = Car.Customization with { BodyKits = Car.Customization.BodyKits with { FrontWheels = CustomizationVariant.A } };
        _platform.Set(Car);
        Assert.NotSame(shown, _platform.CarData!.Root);
        Assert.False(shown.Exists());
        _stage.Run(.2);

        _platform.Set(null);
        Assert.Null(_platform.CarData);
        Assert.Empty(_stage.Errors);
    }

    /// <summary>The player has just bought the car on display, or owns two of the same model.</summary>
    [Fact]
    public void AnOwnedCarReplacesTheSameModel()
    {
        var atDealer = new CarState(Car.ExternalId, isTokenized: false, "");
        atDealer.Initialize("", _player.Game.ContextInitializer);
        atDealer.Customization = Car.Customization;
        _platform.Set(atDealer);
        var shown = _platform.CarData!.Root;
        Assert.Equal("", _platform.CarData.Customizer!.PlateOwner);

        _platform.Set(Car);
        Assert.Same(shown, _platform.CarData.Root);
        Assert.Equal(_player.Game.Cars[0].Id, _platform.CarData.Customizer.PlateOwner);
    }

    [Theory]
    [InlineData(0)] // returns to the car that stands there
    [InlineData(2)]
    public void ACarThatThePlayerPassesDuringTheChangeIsNeverShown(int chosen)
    {
        var beam = LightSweep.Build(out var sweep);
        CarPlatform platform = new() { Sweep = sweep };
        Scenes.Active.Add(beam, new("platform") { platform });
        _stage.Until(() => platform.CarData is not null);
        var (shown, passed) = (platform.CarData!.Root, _player.Game.Cars[1]);

        _player.Game.PlayerState.SelectedCarId = passed.Id;
        _stage.Until(() => sweep.IsActiveAndEnabled);
        _player.Game.PlayerState.SelectedCarId = _player.Game.Cars[chosen].Id;
        _stage.Until(() =>
        {
            Assert.NotEqual(passed.State.Balance.AssetName, platform.CarData!.AssetName);
            return !sweep.IsActiveAndEnabled && platform.CarData.AssetName == _player.Game.Cars[chosen].State.Balance.AssetName;
        });
        Assert.Equal(chosen == 0, platform.CarData!.Root == shown);
    }

    /// <summary>Opening the dealer starts a change at home, which is cut off by the change of scenes.</summary>
    [Fact]
    public void ALightThatWasCutOffDoesNotCrossTheCarWhenThePlayerReturns()
    {
        SceneObject scene = new("scene") { LightSweep.Build(out var sweep) };
        Scenes.Active.Add(scene);
        sweep.Cover().Forget();
        _stage.Run(.1);
        Assert.True(sweep.IsActiveAndEnabled);

        scene.SetActive(false);
        scene.SetActive(true);
        _stage.Step();
        Assert.False(sweep.IsActiveAndEnabled);
    }

    [Theory, InlineData(SceneLoader.HomeSceneName), InlineData(SceneLoader.DealerSceneName)]
    public void ANewCarStandsOnItsWheelsImmediately(string place)
    {
        Scenes.Load(place);
        _stage.Step();
        var platform = Scenes.FindAll<CarPlatform>().Single();
        platform.Set(Car);
        var height = platform.CarData!.Root!.Position.Y;
        for (var i = 0; i < 40; i++)
        {
            _stage.Step();
            Assert.Equal(height, platform.CarData.Root!.Position.Y, .003f);
        }
    }

    [Theory, InlineData(SceneLoader.HomeSceneName), InlineData(SceneLoader.DealerSceneName), InlineData(SceneLoader.UnlockSceneName)]
    public void TheFrontWheelsAreTurnedTowardsTheCamera(string place)
    {
        Scenes.Load(place);
        _stage.Step();
        var platform = Scenes.FindAll<CarPlatform>().Single();
        platform.Set(Car);
        _stage.Run(3);
        var viewer = platform.CarData!.Root!.ToLocalPoint(Scenes.Find<Camera>()!.Transform.Position);
        Assert.InRange(platform.CarData.Vyro!.GetSteer() * float.Sign(viewer.X), .1f, 1);
    }

    /// <summary>The body only leans while the platform turns, also where the angle wraps from 360° to 0°.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(-2)]
    public void TheCarStandsStillOnItsPlatformAndLeansInATurn(float degreesAStep)
    {
        _platform.Set(Car);
        _stage.Run(1);
        var root = _platform.CarData!.Root!;
        var atRest = Lean();
        for (var i = 0; i < 60; i++)
        {
            _turntable.Transform.LocalRotation = Rotation.Euler(0, degreesAStep * i, 0);
            _stage.Step();
        }
        Assert.Equal((0, 0), (root.Position.X, root.Position.Z));
        Assert.InRange(MathF.Abs(MathF.IEEERemainder(root.EulerAngles.Y - _turntable.Transform.EulerAngles.Y, 360)), 0, .01f);
        if (degreesAStep == 0) Assert.Equal(atRest, Lean(), .02f);
        else Assert.InRange(MathF.Abs(Lean() - atRest), .1f, 5);

        float Lean() => MathF.IEEERemainder(root.EulerAngles.Z, 360);
    }
}
