using QVX.Race;
using QVX.UI;
using Vantra.Ui;

namespace QVX.Tools;

internal enum ShownPhase { Burnout, Line, Race }

/// <summary>What the HUD shows without a race: made-up values in the gallery, and those that a test sets.</summary>
internal sealed class FakeRace :
    IHudModels, IHudTachometer, IHudGear, IHudNitro, IHudBurnout, IHudAccelerator, IHudRaceInfo, IHudStart, IHudAnimation
{
    private HudMoment? _activated;

    public ShownPhase Phase { get; set; }

    /// <summary>The controls that were pressed.</summary>
    public List<string> Calls { get; } = [];

    public bool HasListeners => OnGearUp != null || OnBurnoutFinished != null;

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
    public int Rpm => (int)(NormalizedRpm * 8000);
    public float NormalizedRpm => Phase == ShownPhase.Race ? 6985 / 8000f : .56f;
    public float NormalizedRevLimiter => 7500 / 8000f;
    public float MaxRevLimiterIndication => 7500;
    public bool ShowGrade => true;
    public float NormalizedMinOptimalRpm => Phase == ShownPhase.Race ? 6500 / 8000f : .5f;
    public float NormalizedMaxOptimalRpm => Phase == ShownPhase.Race ? 7300 / 8000f : .6f;
    public int Speed => Phase == ShownPhase.Race ? 187 : 0;
    public bool IsMetric => true;
    public bool UseTc { get; set; } = true;

    bool IHudGear.IsActive => Phase != ShownPhase.Burnout;
    bool IHudGear.IsEnabled => Phase == ShownPhase.Race;
    int IHudGear.Value => Gear;
    public int Gear { get; set; }
    public int MaxValue => 6;
    public Grade Grade => Grade.PERFECT;
    public event Action<Grade>? OnGearUp;
    public void GearUp()
    {
        Calls.Add("gear");
        OnGearUp?.Invoke(Grade);
    }

    bool IHudNitro.IsActive => Phase != ShownPhase.Burnout;
    bool IHudNitro.IsEnabled => Phase == ShownPhase.Race;
    public bool IsBurning => false;
    public float Progress => 1;
    public void OnNitroButton() => Calls.Add("nitro");

    bool IHudBurnout.IsActive => Phase == ShownPhase.Burnout;
    public bool IsBurnoutZone => false;
    public Grade? RevsGrade => null;
    public float NormalizedTiresTemperature { get; set; }
    public int Countdown => 4;
    public event Action<float>? OnBurnoutFinished;

    bool IHudAccelerator.IsActive => Phase != ShownPhase.Race;
    public bool IsSlider => false;
    float IHudAccelerator.Value => Phase == ShownPhase.Burnout ? 1 : 0;
    public void OnAccelPress(PointerEvent e) => Calls.Add("throttle");
    public void OnAccelRelease(PointerEvent e) => Calls.Add("release");

    bool IHudRaceInfo.IsActive => Phase != ShownPhase.Burnout;
    public bool IsWetAsphalt => true;
    public float Time { get; set; }
    public float FinishTime => 0;
    public Distance Distance => Distance.Distance14;
    public float NormalizedPlayerPosition { get; set; } = .48f;
    public float? NormalizedOpponentPosition => .56f;

    bool IHudStart.IsActive => false;
    public Grade? LaunchGrade { get; set; }
    public bool IsFalseStart => false;
    public void OnStartButton(PointerEvent e) => Calls.Add("start");

    public bool Activate(HudMoment moment)
    {
        if (_activated != null || moment != HudMoment.RpmWithoutBurnoutAnim) return false;
        _activated = moment;
        return true;
    }
}
