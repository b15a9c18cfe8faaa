using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>The race HUD with made-up values in each phase of a race.</summary>
internal static class HudPage
{
    [Address("Gallery/Hud/Race")]
    private static SceneObject[] Race() => Build(new ShownRace { Phase = ShownPhase.Race });

    [Address("Gallery/Hud/Burnout")]
    private static SceneObject[] Burnout() => Build(new ShownRace { Phase = ShownPhase.Burnout });

    [Address("Gallery/Hud/Line")]
    private static SceneObject[] Line() => Build(new ShownRace { Phase = ShownPhase.Line });

    private static SceneObject[] Build(ShownRace race)
    {
        var hud = HudTemplate.Build();
        hud.Add(new HudDriver { Race = race });
        return [.. (SceneObject[])Catalogue.Find("World/Strip")!.Make(), new("canvas") { new Canvas(), hud }];
    }
}

internal enum ShownPhase { Burnout, Line, Race }

/// <summary>Hands the made-up race to the HUD, as the screen does with a real one.</summary>
internal sealed class HudDriver : Component
{
    private bool _hasCounted;

    public required ShownRace Race { get; init; }

    protected override void OnStart()
    {
        var views = Get<HudViews>()!;
        views.Init(Race);
        views.Repaint();
        if (Race.Phase == ShownPhase.Race) Race.GearUp();
    }

    protected override void Update()
    {
        var views = Get<HudViews>()!;
        views.Repaint();
        if (_hasCounted || Race.Phase != ShownPhase.Line || GameTime.Now < .3) return;
        _hasCounted = true;
        views.StartCount.Show("2", Style.Wait);
    }
}

internal sealed class ShownRace :
    IHudModels, IHudTachometer, IHudGear, IHudNitro, IHudBurnout, IHudAccelerator, IHudRaceInfo, IHudStart, IHudAnimation
{
    private HudMoment? _activated;

    public ShownPhase Phase { get; init; }

    public IHudTachometer Tachometer => this;
    public IHudGear Gear => this;
    public IHudNitro Nitro => this;
    public IHudBurnout Burnout => this;
    public IHudAccelerator Accelerator => this;
    public IHudRaceInfo RaceInfo => this;
    public IHudStart Start => this;
    public IHudAnimation Animation => this;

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
    public bool UseTc => true;

    bool IHudGear.IsActive => Phase != ShownPhase.Burnout;
    bool IHudGear.IsEnabled => Phase == ShownPhase.Race;
    public int Value => Phase == ShownPhase.Race ? 3 : 0;
    public int MaxValue => 6;
    public Grade Grade => Grade.PERFECT;
    public event Action<Grade>? OnGearUp;
    public void GearUp() => OnGearUp?.Invoke(Grade.PERFECT);

    Grade? IHudBurnout.RevsGrade => null;
    bool IHudNitro.IsActive => Phase != ShownPhase.Burnout;
    bool IHudNitro.IsEnabled => Phase == ShownPhase.Race;
    public float Progress => 1;
    public void OnNitroButton() { }

    bool IHudBurnout.IsActive => Phase == ShownPhase.Burnout;
    public bool IsBurnoutZone => false;
    public float NormalizedTiresTemperature => .64f;
    public int Countdown => 4;
    public event Action<float>? OnBurnoutFinished { add { } remove { } }

    bool IHudAccelerator.IsActive => Phase != ShownPhase.Race;
    public bool IsSlider => false;
    float IHudAccelerator.Value => Phase == ShownPhase.Burnout ? 1 : 0;
    public void OnAccelPress(PointerEvent e) { }
    public void OnAccelRelease(PointerEvent e) { }

    bool IHudRaceInfo.IsActive => Phase != ShownPhase.Burnout;
    public bool IsWetAsphalt => true;
    public float Time => Phase == ShownPhase.Race ? 7.246f : 0;
    public float FinishTime => 0;
    public Distance Distance => Distance.Distance14;
    public float NormalizedPlayerPosition => .48f;
    public float? NormalizedOpponentPosition => .56f;

    bool IHudStart.IsActive => false;
    public Grade? LaunchGrade => null;
    public void OnStartButton(PointerEvent e) { }

    public bool Activate(HudMoment moment)
    {
        if (_activated != null || moment != HudMoment.RpmWithoutBurnoutAnim) return false;
        _activated = moment;
        return true;
    }
}
