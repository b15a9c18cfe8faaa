using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>A race scene that a test steps, without a window. An error in its log fails the test that ends it.</summary>
internal sealed class RaceStage : IDisposable
{
    private const double Frame = 1 / 60.0;

    /// <param name="untilInstruments">Off: until the film begins.</param>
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
            StepUntil(() => untilInstruments ? Screens.CurrentScreen is HUDScreen { IsActive: true } : Race.IsUncovered);
        }
        catch
        {
            Loop.Dispose(); // or every later test on this thread fails, too
            throw;
        }
    }

    /// <summary>None may be left at the end.</summary>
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

    public void StepUntil(Func<bool> condition) => Patience.Until(condition, Step, Errors);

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
