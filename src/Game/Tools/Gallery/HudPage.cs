using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>The race HUD with made-up values in each phase of a race.</summary>
internal static class HudPage
{
    [Address("Gallery/Hud/Race")]
    private static SceneObject[] Race() => Build(new() { Phase = ShownPhase.Race, Gear = 3, Time = 7.246f });

    [Address("Gallery/Hud/Burnout")]
    private static SceneObject[] Burnout() => Build(new() { Phase = ShownPhase.Burnout, NormalizedTiresTemperature = .64f });

    [Address("Gallery/Hud/Line")]
    private static SceneObject[] Line() => Build(new() { Phase = ShownPhase.Line });

    private static SceneObject[] Build(FakeRace race)
    {
        var hud = HudTemplate.Build();
        hud.Add(new HudDriver { Race = race });
        return [.. (SceneObject[])Catalogue.Find("World/Strip")!.Make(), new("canvas") { new Canvas(), hud }];
    }
}

/// <summary>Hands the made-up race to the HUD, as the screen does with a real one.</summary>
internal sealed class HudDriver : Component
{
    private bool _hasCounted;

    public required FakeRace Race { get; init; }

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
