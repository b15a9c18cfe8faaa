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

    /// <summary>Ten seconds, after which a car that the player has not launched starts by itself.</summary>
    private const int AutoStartTicks = 500;

    /// <summary>Two minutes, longer than any race.</summary>
    private const int MaxRemainingTicks = 6000;

    private VantraMainLoop? _mainLoop;

    /// <summary>Seed for the rival's driving; 0 chooses a random one.</summary>
    public ulong RivalSeed { get; set; }

    public override IMainLoop Loop => _mainLoop ?? throw new InvalidOperationException("The race has not been set up.");
    public override DragRaceLogic Logic { get; } = new();

    /// <summary>Whether the player launches the car by hand.</summary>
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
        Logic.DriverAi = new VariedDriverAi(RivalSeed != 0 ? RivalSeed : (ulong)VisualRandom.Shared.Below(int.MaxValue));
        if (!string.IsNullOrEmpty(opponentCar.AssetName)) AddBot(opponentCar);
        onStart(Distance, IsWetAsphalt, IsBurnout);
    }

    /// <summary>Adds the player's car, with the look and the number plate that it has in the garage.</summary>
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
        // Grip that comes with the car; the player's own burnout replaces it.
        Logic.ApplyBurnout(simulated, (Fix64)carParams.UpgradeParams.Burnout);
        CarList.Add(car);
    }

    /// <summary>Simulates the rest of the race at once, within this frame.</summary>
    public void SimulateToEnd()
    {
        for (var tick = 0; tick < MaxRemainingTicks && !RaceIsFinished; tick++) _mainLoop!.Tick();
    }

    public override void Stop() => _mainLoop?.Stop();

    public override void ActivateGame()
    {
        var now = (_mainLoop?.FixedTick ?? 0) + 1;
        if (Logic.IsPrepared(now)) return;
        var burnout = IsBurnout ? now + BurnoutTicks : -1;
        var moveToStart = IsBurnout ? burnout + MoveToStartTicks : now;
        var start = moveToStart + StartTicks;
        Logic.StartRace(prepareTick: now, start, burnout, moveToStart, autoStartTick: start + (IsManualStart ? AutoStartTicks : 1));
    }

    public override void ActivateNitro() => Logic.ActivateNitro(Player);
    public override void GearUp() => Logic.GearUp(Player);
    public override void ApplyBurnout(Fix64 value) => Logic.ApplyBurnout(Player, value);

    public override void StartCar()
    {
        if (Logic.StartCar(Player, Loop.FixedTick)) Logic.AutoStartTick = Loop.FixedTick; // the race controls the throttle from now on
    }
}
