using QVX.Race;
using QVX.UI;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>A race whose every value a test sets.</summary>
internal sealed class FakeRace :
    IHudModels, IHudTachometer, IHudGear, IHudNitro, IHudBurnout, IHudAccelerator, IHudRaceInfo, IHudStart, IHudAnimation
{
    public List<string> Calls { get; } = [];

    IHudTachometer IHudModels.Tachometer => this;
    IHudGear IHudModels.Gear => this;
    IHudNitro IHudModels.Nitro => this;
    IHudBurnout IHudModels.Burnout => this;
    IHudAccelerator IHudModels.Accelerator => this;
    IHudRaceInfo IHudModels.RaceInfo => this;
    IHudStart IHudModels.Start => this;
    IHudAnimation IHudModels.Animation => this;

    bool IHudTachometer.IsActive => true;
    public int MaxRpm => 8;
    public int Rpm => 0;
    public float NormalizedRpm => 0;
    public float NormalizedRevLimiter => .9f;
    public float MaxRevLimiterIndication => 7200;
    public bool ShowGrade => true;
    public float NormalizedMinOptimalRpm => .8f;
    public float NormalizedMaxOptimalRpm => .9f;
    public int Speed => 0;
    public bool IsMetric => true;
    public bool UseTc => false;

    public bool HasStarted { get; set; }
    bool IHudGear.IsActive => true;
    bool IHudGear.IsEnabled => HasStarted;
    int IHudGear.Value => Gear;
    public int Gear { get; set; }
    public int MaxValue => 6;
    public Grade Grade { get; set; }
    public event Action<Grade>? OnGearUp;
    public bool HasListeners => OnGearUp != null || OnBurnoutFinished != null;
    public void GearUp()
    {
        Calls.Add("gear");
        OnGearUp?.Invoke(Grade);
    }

    bool IHudNitro.IsActive => true;
    bool IHudNitro.IsEnabled => HasStarted;
    public float Progress => 1;
    public void OnNitroButton() => Calls.Add("nitro");

    bool IHudBurnout.IsActive => !HasStarted;
    public bool IsBurnoutZone => true;
    public Grade? RevsGrade { get; set; }
    public float NormalizedTiresTemperature { get; set; }
    public int Countdown => 4;
    public event Action<float>? OnBurnoutFinished;

    bool IHudAccelerator.IsActive => !HasStarted;
    public bool IsSlider => false;
    float IHudAccelerator.Value => 0;
    public void OnAccelPress(PointerEvent e) => Calls.Add("throttle");
    public void OnAccelRelease(PointerEvent e) => Calls.Add("release");

    bool IHudRaceInfo.IsActive => true;
    public bool IsWetAsphalt => true;
    public float Time { get; set; }
    public float FinishTime { get; set; }
    public Distance Distance { get; set; } = Distance.Distance14;
    public float NormalizedPlayerPosition => .5f;
    public float? NormalizedOpponentPosition => .5f;

    bool IHudStart.IsActive => false;
    public Grade? LaunchGrade { get; set; }
    public void OnStartButton(PointerEvent e) => Calls.Add("start");

    public bool Activate(HudMoment moment) => false;
}
