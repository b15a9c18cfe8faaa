namespace QVX.UI;

/// <summary>The control models of one race. They keep its scores and flags, so every race needs new ones.</summary>
public sealed class HUDScreenModel : IHudModels
{
    public HudNitroModel Nitro { get; } = new();
    public HudBurnoutModel Burnout { get; } = new();
    public HudTachometerModel Tachometer { get; } = new();
    public HudRaceInfoModel RaceInfo { get; } = new();
    public HudAcceleratorModel Accelerator { get; } = new();
    public HudGearModel Gear { get; } = new();
    public HudStartModel Start { get; } = new();
    public HudAnimationModel Animation { get; } = new();

    IHudTachometer IHudModels.Tachometer => Tachometer;
    IHudGear IHudModels.Gear => Gear;
    IHudNitro IHudModels.Nitro => Nitro;
    IHudBurnout IHudModels.Burnout => Burnout;
    IHudAccelerator IHudModels.Accelerator => Accelerator;
    IHudRaceInfo IHudModels.RaceInfo => RaceInfo;
    IHudStart IHudModels.Start => Start;
    IHudAnimation IHudModels.Animation => Animation;
}
