using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Says which phase begins before the start: the wait for a rival, the burnout and what it has won, the line.</summary>
public sealed class HudMessages : UiComponent
{
    private const float MinShowBurnout = 1, BetweenMessages = .4f, ShowOnStart = 1.5f;

    [Authored] public required FlashText Text { get; init; }

    protected override void OnStart()
    {
        if (DragRace.Current is { IsSetUp: true } race) Run(race).Forget();
    }

    private async Task Run(DragRace race)
    {
        var mode = race.DragRaceProvider;
        if (race.IsOnline && !mode.RaceIsPrepared) await Show("lbl_hud_waiting", () => mode.RaceIsPrepared);
        if (mode.IsBurnout)
        {
            var begin = GameTime.Now;
            await Show("lbl_hud_burnout", () => mode.RaceIsPrepared && GameTime.Now > begin + MinShowBurnout);
            await Wait.Until(() => mode.RaceIsBurnouted, Lifetime);
            await Show("lbl_grip_bonus", () => mode.RaceIsMovedToStart, Object.GetAbove<HudViews>()!.Burnout.GripBonus);
        }
        // Without a burnout the cars stand on the line from the first touch on.
        await Wait.Until(() => mode.RaceIsMovedToStart, Lifetime);
        var ready = GameTime.Now;
        await Show("lbl_hud_ready", () => GameTime.Now > ready + ShowOnStart);
    }

    private async Task Show(string key, Func<bool> isOver, params object?[] arguments)
    {
        Text.Show(Locales.Localize(key, arguments), Style.Text);
        await Wait.Until(isOver, Lifetime);
        Text.Hide();
        await Wait.Seconds(BetweenMessages, Lifetime);
    }
}
