using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>A race scene without a window, stepped by the test. If an error is logged, the test fails.</summary>
internal sealed class RaceStage : IDisposable
{
    private const double Frame = 1 / 60.0;

    /// <param name="untilInstruments">Whether to wait until the HUD is visible; otherwise, only until the intro starts.</param>
    public RaceStage(RaceSettings settings, bool untilInstruments = true)
    {
        GameApp.Register();
        GameLoop.Logged += message =>
        {
            if (message.IsError) Errors.Add(message.Text);
        };
        Scenes.Load("RaceDragStripV2Night");
        settings.PlayerCustomization ??= Customize.CreateDefault();
        Race = DragRace.Current!;
        Race.SetupSettings("", settings);
        try
        {
            StepUntil(() => untilInstruments ? Screens.CurrentScreen is HUDScreen { IsActive: true } : Race.IsVisible);
        }
        catch
        {
            Loop.Dispose(); // otherwise, all later tests on this thread would fail, too
            throw;
        }
    }

    /// <summary>Must be empty at the end of the test.</summary>
    public List<string> Errors { get; } = [];

    public GameLoop Loop { get; } = new();
    public DragRace Race { get; }
    public IDragRaceMode Mode => Race.DragRaceProvider;
    public HUDScreenModel Hud => HUDScreen.GetPresenter().Model;

    public static RaceSettings Settings(bool hasBurnout = false, string? opponent = "mizara_kado") => new()
    {
        OwnerCar = "mizara_kado", OpponentCar = opponent, RaceDistance = Distance.Distance18, HasBurnout = hasBurnout,
        PlayerUpgrades = RaceCarUpgradeParams.DefaultNitro, OpponentUpgrades = RaceCarUpgradeParams.DefaultNitro, IsAccelerometerSlider = false,
    };

    public void Step() => Loop.Step(Frame, draws: false);

    public void StepUntil(Func<bool> condition) => TestWait.Until(condition, Step, Errors);

    public void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        Step();
        Input.Feed(InputEvent.Release(key));
        Step();
    }

    public void Dispose()
    {
        Loop.Dispose();
        Assert.Empty(Errors);
    }
}
