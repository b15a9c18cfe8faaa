using System.Numerics;
using System.Runtime;
using Balance.Assets;
using Game.Debug;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Utilities;
using QVX.Customizer;
using QVX.Race.TrafficLight;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using Vyro;

namespace QVX.Race;

public sealed partial class DragRace
{
    /// <summary>Starts every race except those whose server the launcher has already found.</summary>
    private void StartHere()
    {
        var settings = RaceSettings ??= CreateDeveloperRace();
        settings.FeatureSettings ??= RuntimeRaceSettings.Settings;
        if (_dragRaceProvider is OfflineDragRaceProvider offline) (offline.IsManualStart, offline.RivalSeed) = (settings.IsManualStart, settings.UpgradesRandomSeed);
        _dragRaceProvider.Setup(DistanceUtils.ToValue(settings.RaceDistance), settings.RaceSurface, settings.HasBurnout, _carLightsSetter, _carUnderglowLightProbesApplier);
        var (isWet, own, rival) = (_dragRaceProvider.IsWetAsphalt, settings.OwnerCar ?? "", settings.OpponentCar ?? "");
        _dragRaceProvider.StartDebug(
            new(own, isWet, settings.PlayerUpgrades, settings.PlayerCustomization),
            new(rival, isWet, settings.OpponentUpgrades, OpponentCustomization ?? CarCustomizer.CreateRandom(rival, GameContent.Balance?.Rims ?? []), FindRivalsName(settings)),
            StartRace);
    }

    /// <summary>Returns a name for the rival's number plate. A rival without a name gets a different one in each race.</summary>
    private static string FindRivalsName(RaceSettings race) =>
        CampaignRival.Of(race.CampaignRace)?.Name ?? race.OpponentName ?? $"{race.OpponentCar} {race.UpgradesRandomSeed}";

    /// <summary>Creates the settings of a race that a developer has started directly in its scene.</summary>
    private RaceSettings CreateDeveloperRace()
    {
        IsOnline = Server is TypeServer.Remote or TypeServer.Lobby;
        _dragRaceProvider = Server switch
        {
            TypeServer.Local => new LocalServerDragRaceProvider(MinLatency, MaxLatency, LostChance),
            TypeServer.Remote => RemoteServerDragRaceProvider.JoinToRemoteServer("1", Ip, Port, MinLatency, MaxLatency, LostChance),
            TypeServer.Lobby => RemoteServerDragRaceProvider.JoinToServerByLobby(MinLatency, MaxLatency, LostChance),
            _ => _dragRaceProvider,
        };
        return new()
        {
            OwnerCar = SceneCar, OpponentCar = SceneCar,
            PlayerUpgrades = RaceCarUpgradeParams.DefaultNitro, OpponentUpgrades = RaceCarUpgradeParams.DefaultNitro,
            RaceDistance = Distance.Distance14, RaceSurface = Surface.WET_ASPHALT, IsAccelerometerSlider = false,
        };
    }

    /// <summary>Called by the provider when the cars are built and the race's parameters are final.</summary>
    private async void StartRace(float distance, bool isWetAsphalt, bool isBurnout)
    {
        try
        {
            await SetUpRace(distance, isWetAsphalt, isBurnout);
        }
        catch (OperationCanceledException) { } // the scene has gone
        catch (Exception e)
        {
            GiveUp(e);
        }
    }

    private async Task SetUpRace(float distance, bool isWetAsphalt, bool isBurnout)
    {
        var settings = RaceSettings ??= new();
        (settings.HasBurnout, settings.FeatureSettings) = (isBurnout, RuntimeRaceSettings.Settings);
        (settings.RaceDistance, settings.RaceSurface) = (DistanceUtils.RoundDown(distance), isWetAsphalt ? Surface.WET_ASPHALT : Surface.ASPHALT);
        var (player, opponent) = (_dragRaceProvider.PlayerCar!, _dragRaceProvider.OpponentCar);

        foreach (var track in Scenes.FindAll<IRaceTrack>().ToArray()) track.Prepare(distance, isWetAsphalt);
        InitializeTrafficLight(settings);
        _carUnderglowLightProbesApplier?.Apply(player.Customizer?.UnderglowColor, opponent?.Customizer?.UnderglowColor);
        RaceDependencies.Current.Sound.SelectWeather(isWetAsphalt);
        SetupCars(player, opponent);
        _graphicsController?.Init(player.Geometry!.BodyLocator, isWetAsphalt, player.Vyro);
        IsSetUp = true;

        Services.RaceEnd.Prepare();
        _ = (HUDScreen.Screen, SlowMotionCamera.Screen);
        await Frame.Next(Lifetime);
        if (Screens.CurrentScreen is LoadingScreen)
        {
            await HudWarmUp.Play(Lifetime);
            // Otherwise the garbage of loading would be collected during the race, and the heap of large meshes and sounds would stay fragmented.
            GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
            GC.Collect();
        }
        await LoadingScreen.WaitForReadingTime();
        Lifetime.ThrowIfCancellationRequested();
        _environment?.ScreenFade?.StartUnfadeEffect(); // fades in instead of appearing suddenly
        Screens.CloseAll();
        IsVisible = true;
        Services.RaceEvents.RunningRace = this;
    }

    /// <summary>Opens the instruments; from then on the player drives.</summary>
    public async void ShowInstruments()
    {
        try
        {
            await HUDScreen.Open(this);
            Lifetime.ThrowIfCancellationRequested();
            HasInstruments = true;
        }
        catch (OperationCanceledException) { } // the scene has gone
        catch (Exception e)
        {
            GiveUp(e);
        }
    }

    private void SetupCars(CarBuilder.CarData player, CarBuilder.CarData? opponent)
    {
        var isPlayerFirst = VisualRandom.Shared.Next() > .5f;
        SetupCar(player, BurnoutPoint, StartPoint, isPlayerFirst);
        if (opponent is not null) SetupCar(opponent, BurnoutPointOpponent, StartPointOpponent, !isPlayerFirst);
        RaceDependencies.Current.Sound.StartCars(player, opponent);
        foreach (var car in _dragRaceProvider.Cars) PostProcessor.ExcludeFromMotionBlur(car.Root!.Object);
        CarPhysicsCustomizer.AddCarTrigger(player.Vyro!).Object.Tag = CarColliderTag;
    }

    /// <summary>Shows a car on its lane. In the simulation both cars drive in the same place.</summary>
    private void SetupCar(CarBuilder.CarData car, Transform burnoutPoint, Transform startPoint, bool isFirst)
    {
        var hasBurnout = RaceSettings!.HasBurnout;
        var place = (hasBurnout ? burnoutPoint : startPoint).Position;
        car.Root!.TurnLocal(Vector3.UnitY, 90);
        car.Interpolation!.AddOffset(new(place.X - car.Geometry!.FrontLocator!.Position.X, 0, place.Z));
        car.Interpolation.ForceUpdateTransform();
        _behaviours.Add(new CarBehaviourLaunch(this, car));
        _behaviours.Add(new CarBehaviourFinish(this, car));
        if (!hasBurnout) return;
        _behaviours.Add(new CarBehaviourBurnout(this, car));
        _behaviours.Add(new CarBehaviourMoveToStart(this, car, startPoint.Position, isFirst));
    }

    /// <summary>Creates the start light on the strip. The HUD has its own lights.</summary>
    private void InitializeTrafficLight(RaceSettings settings)
    {
        if (settings.TrafficLightBalance is not { IsUi: false } balance) return;
        if (balance.Template.Load<SceneObject>() is not { } template || template.Get<TrafficLight.TrafficLight>() is null) return;
        ITrafficLightData? logic = balance switch
        {
            DragTrafficLightBalance drag => new LogicTrafficLightDragRace(_dragRaceProvider, drag, PreStagePoint.Position, StagePoint.Position),
            ClassicTrafficLightBalance classic => new LogicTrafficLightClassic(_dragRaceProvider, classic),
            _ => null,
        };
        if (logic is null) return;
        var light = template.Copy();
        TrafficLightRoot.Object.Add(light);
        light.Get<TrafficLight.TrafficLight>()!.Setup(logic);
    }
}
