using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using Vantra;

namespace QVX.Race;

/// <summary>A race on this device: the player alone or against a bot, ticked by the engine's fixed steps.</summary>
public sealed class OfflineDragRaceProvider : DragRaceProvider
{
    // Ticks of 20 ms.
    private const int BurnoutTicks = 500, MoveToStartTicks = 250, StartTicks = 250;

    /// <summary>Ten seconds: whoever does not launch his car by then sees it go by itself.</summary>
    private const int LongestLaunch = 500;

    /// <summary>Two minutes: nobody drives longer.</summary>
    private const int LongestRest = 6000;

    private VantraMainLoop? _mainLoop;

    /// <summary>0 draws anew.</summary>
    public ulong RivalSeed { get; set; }

    public override IMainLoop Loop => _mainLoop ?? throw new InvalidOperationException("The race was not set up.");
    public override DragRaceLogic Logic { get; } = new();

    /// <summary>The player launches his car himself.</summary>
    public bool IsManualStart { get; set; }

    private CommonCar Player => Simulated(PlayerCar) ?? throw new InvalidOperationException("The player has no car yet.");

    public override void Setup(float distance, Surface surface, bool isBurnout, CarLightsSetter? carLightsSetter, CarUnderglowLightProbesApplier? carUnderglowLightProbesApplier)
    {
        base.Setup(distance, surface, isBurnout, carLightsSetter, carUnderglowLightProbesApplier);
        _mainLoop = VantraMainLoop.Create();
        _mainLoop.Run(null, Logic);
        Logic.SetupRace(distance, IsWetAsphalt, isBurnout);
    }

    /// <param name="opponentCar">Without a name the player races alone.</param>
    /// <inheritdoc/>
    public override void StartDebug(RaceClient.CarParams playerCar, RaceClient.CarParams opponentCar, Action<float, bool, bool> onStart)
    {
        AddPlayer(playerCar);
        Logic.DriverAi = new VariedDriverAi(RivalSeed != 0 ? RivalSeed : (ulong)Chance.Shared.Below(int.MaxValue));
        if (!string.IsNullOrEmpty(opponentCar.AssetName)) AddBot(opponentCar);
        onStart(Distance, IsWetAsphalt, IsBurnout);
    }

    /// <summary>The car comes as the player has painted it, and with his number.</summary>
    public void AddPlayer(RaceClient.CarParams carParams)
    {
        var own = Services.User.CurrentCar?.State is { } current && current.Balance.AssetName == carParams.AssetName ? current : null;
        CreateCar(carParams with { Customization = carParams.Customization ?? own?.Customization, PlateOwner = own?.ObjectId }, enableAi: false);
    }

    public void AddBot(RaceClient.CarParams carParams) => CreateCar(carParams, enableAi: true);

    public void CreateCar(RaceClient.CarParams carParams, bool enableAi)
    {
        var look = carParams.Customization ?? Customize.CreateDefault();
        var car = RaceCarBuilder.ClientCreateCar(carParams with { IsWetAsphalt = IsWetAsphalt, Customization = look }, LightsSetter);
        var simulated = car.Vyro!.CommonCar;
        Logic.AddCar(carParams.AssetName, simulated, carId: null, enableAi, upgradesRandState: 0);
        // What the car brings along; the player's own burnout replaces it.
        Logic.ApplyBurnout(simulated, (Fix64)carParams.UpgradeParams.Burnout);
        CarList.Add(car);
    }

    /// <summary>What is left of the race, within this frame.</summary>
    public void DriveToTheEnd()
    {
        for (var tick = 0; tick < LongestRest && !RaceIsFinished; tick++) _mainLoop!.Tick();
    }

    public override void Stop() => _mainLoop?.Stop();

    public override void ActivateGame()
    {
        var now = (_mainLoop?.FixedTick ?? 0) + 1;
        if (Logic.IsPrepared(now)) return;
        var burnout = IsBurnout ? now + BurnoutTicks : -1;
        var moveToStart = IsBurnout ? burnout + MoveToStartTicks : now;
        var start = moveToStart + StartTicks;
        Logic.StartRace(prepareTick: now, start, burnout, moveToStart, autoStartTick: start + (IsManualStart ? LongestLaunch : 1));
    }

    public override void ActivateNitro() => Logic.ActivateNitro(Player);
    public override void GearUp() => Logic.GearUp(Player);
    public override void ApplyBurnout(Fix64 value) => Logic.ApplyBurnout(Player, value);

    public override void StartCar()
    {
        if (Logic.StartCar(Player, Loop.FixedTick)) Logic.AutoStartTick = Loop.FixedTick; // the throttle is no longer his
    }
}
