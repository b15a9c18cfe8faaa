using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Base of all kinds of races: holds the parameters and cars of a single race, and reads everything else from the logic and the loop that
/// run it.
/// </summary>
public abstract class DragRaceProvider : IDragRaceMode
{
    private Surface _surface;

    public CarLightsSetter? LightsSetter { get; private set; }
    public CarUnderglowLightProbesApplier? UnderglowLightsApplier { get; private set; }

    public abstract IMainLoop Loop { get; }
    public abstract DragRaceLogic Logic { get; }
    public IReadOnlyList<CarBuilder.CarData> Cars => CarList;
    public virtual CarBuilder.CarData? PlayerCar => CarList.ElementAtOrDefault(0);
    public virtual CarBuilder.CarData? OpponentCar => CarList.ElementAtOrDefault(1);

    public bool IsWetAsphalt => _surface == Surface.WET_ASPHALT;
    public bool IsBurnout { get; private set; }
    public float Distance { get; private set; }

    public virtual float PlayerFinishedTime => Logic.GetFinishedTime(Simulated(PlayerCar));
    public virtual float OpponentFinishedTime => Logic.GetFinishedTime(Simulated(OpponentCar));
    public bool PlayerIsFinished => PlayerFinishedTime > 0 || Logic.CarIsFinished(Simulated(PlayerCar));
    public CarRaceStats PlayerRaceStats => Logic.GetRaceStats(Simulated(PlayerCar));
    public CarRaceStats OpponentRaceStats => Logic.GetRaceStats(Simulated(OpponentCar));

    public virtual bool RaceIsFinished => PlayerFinishedTime > 0 && (CarList.Count == 1 || OpponentFinishedTime > 0);
    public bool RaceIsPrepared => Logic.IsPrepared(Loop.FixedTick);
    public bool RaceIsBurnouted => Logic.IsBurnouted(Loop.FixedTick);
    public bool RaceIsMovedToStart => Logic.IsMovedToStart(Loop.FixedTick);
    public bool RaceIsStarted => Logic.IsStarted(Loop.FixedTick);
    public bool RaceIsAutoStart => Logic.IsAutoStarted(Loop.FixedTick);
    public float RaceTime => Logic.GetRaceTime(Loop);
    public float TimeToStart => Logic.GetTimeToStart(Loop.FixedTick);

    protected List<CarBuilder.CarData> CarList { get; } = [];

    public virtual void Setup(float distance, Surface surface, bool isBurnout, CarLightsSetter? carLightsSetter, CarUnderglowLightProbesApplier? carUnderglowLightProbesApplier)
    {
        SetupRace(distance, surface, isBurnout);
        SetupLights(carLightsSetter, carUnderglowLightProbesApplier);
    }

    public void SetupRace(float distance, Surface surface, bool isBurnout) => (Distance, _surface, IsBurnout) = (distance, surface, isBurnout);

    public void SetupLights(CarLightsSetter? carLightsSetter, CarUnderglowLightProbesApplier? carUnderglowLightProbesApplier) =>
        (LightsSetter, UnderglowLightsApplier) = (carLightsSetter, carUnderglowLightProbesApplier);

    public virtual void StartDebug(RaceClient.CarParams playerCar, RaceClient.CarParams opponentCar, Action<float, bool, bool> onStart) => Start(onStart);

    public virtual void Start(Action<float, bool, bool> onStart) { }

    public abstract void Stop();
    public abstract void ActivateGame();
    public abstract void ActivateNitro();
    public abstract void GearUp();
    public abstract void ApplyBurnout(Fix64 value);
    public virtual void ApplyBurnoutAccel(Fix64 value) { }
    public abstract void StartCar();

    /// <summary>Returns a car's simulation; null if the car is missing or has left the scene.</summary>
    protected static CommonCar? Simulated(CarBuilder.CarData? car) => car?.Vyro is { } vyro && vyro.Exists() ? vyro.CommonCar : null;
}
