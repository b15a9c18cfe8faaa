using QVX.Race;
using QVX.Tools;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class HudTests : IDisposable
{
    private const string KnownKey = "key.known.Space";

    private readonly GameLoop _loop = new();
    private readonly FakeRace _race = new();
    private readonly SceneObject _hud = HudTemplate.Build();
    private readonly HudViews _views;

    public HudTests()
    {
        AppData.Preferences.Delete(KnownKey);
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), _hud });
        _views = _hud.Get<HudViews>()!;
        _views.Init(_race);
        Step();
    }

    public void Dispose() => _loop.Dispose();

    private void Step(double seconds = .02)
    {
        _loop.Step(seconds);
        _views.Repaint();
    }

    private void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        Step();
        Input.Feed(InputEvent.Release(key));
        Step();
    }

    private T Find<T>() where T : class => _hud.GetBelow<T>(includeInactive: true)!;

    [Theory]
    [InlineData(0, "", "N", "1")]
    [InlineData(1, "", "1", "2")]
    [InlineData(3, "2", "3", "4")]
    [InlineData(5, "4", "5", "6_")]
    [InlineData(6, "5", "6_", "")]
    public void GearsAreShownWithTheirNeighboursAndTheTopGearIsUnderlined(int gear, string last, string current, string next)
    {
        _race.Gear = gear;
        Step();
        var panel = Find<HudGearPanelView>();
        Assert.Equal([last, current, next],
            new[] { panel.GearLastText, panel.GearCurrentText, panel.GearNextText }.Select(l => l.Text + (l.IsUnderlined && l.Text != "" ? "_" : "")));
    }

    [Theory]
    [InlineData(0, "00.000")]
    [InlineData(2.3f, "02.300")]
    [InlineData(.58f, "00.580")]
    [InlineData(9.87f, "09.870")]
    [InlineData(61.02f, "61.020")]
    public void TheClockShowsEveryTickExactly(float time, string text)
    {
        (_race.Phase, _race.Time) = (ShownPhase.Race, time);
        Step();
        Assert.Equal(text, Find<HudRaceInfoView>().TimeText.Text);
    }

    [Fact]
    public void ButtonsOnlyWorkInTheirPhase()
    {
        Press(Key.Return);
        Press(Key.N);
        Press(Key.Space);
        Assert.Equal(["throttle", "release"], _race.Calls);

        _race.Calls.Clear();
        _race.Phase = ShownPhase.Race;
        Step();
        Press(Key.N);
        Press(Key.Space);
        Input.Feed(InputEvent.Press(Key.Return)); // a shift does not wait for the release
        Step();
        Assert.Equal(["nitro", "gear"], _race.Calls);
    }

    [Fact]
    public void AKeyIsShownUntilThePlayerHasUsedItInARace()
    {
        Press(Key.Space);
        Step(1);
        Assert.False(AppData.Preferences.Has(KnownKey)); // a player who leaves now has not completed a first race

        _race.NormalizedPlayerPosition = .6f;
        Step();
        Assert.True(AppData.Preferences.Has(KnownKey));
    }

    /// <summary>Of a gamepad's controls, only the trigger can open the throttle gradually, as the slider does.</summary>
    [Fact]
    public void ButtonAndSliderOfTheThrottleShowTheTrigger()
    {
        Assert.True(_hud.GetAllBelow<KeyCap>(includeInactive: true).Single(key => key.Text == "Space").IsTrigger);
        Assert.True(_hud.GetAllBelow<KeyLabel>(includeInactive: true).Single(key => key.Text == "Space").IsTrigger);
    }

    [Fact]
    public void AKnownKeyIsShownAgainWhileTheRaceWaitsForIt()
    {
        _race.Phase = ShownPhase.Line;
        var cap = _hud.GetAllBelow<KeyCap>(includeInactive: true).Single(key => key.Text == "Space");
        bool IsNamed() => cap.FadeOpacity > 0;
        Press(Key.Space);
        Step(1);
        Assert.False(IsNamed());
        Step(3);
        Assert.True(IsNamed());
        Press(Key.Space);
        Assert.False(IsNamed());
    }

    /// <summary>Traction control often acts for a single tick.</summary>
    [Fact]
    public void TheTractionLampDoesNotFlicker()
    {
        var lamp = Find<HudTachometerView>().TractionControl;
        _race.UseTc = false;
        Step(.1);
        Assert.True(lamp.ActiveSelf);
        Step(.3);
        Assert.False(lamp.ActiveSelf);
    }

    [Fact]
    public void TheGradeStaysVisibleForASecondAfterTheLastShift()
    {
        var message = Find<HudShiftingFeedbackView>().Message;
        _race.GearUp();
        Step(.5);
        _race.GearUp();
        Step(.9);
        Assert.True(message.IsShown);
        Step(.2);
        Assert.False(message.IsShown);
    }

    [Fact]
    public void TheLaunchIsGradedOnceTheCarMoves()
    {
        var message = Find<HudShiftingFeedbackView>().Message;
        _race.Phase = ShownPhase.Race;
        Step();
        Assert.False(message.IsShown);
        _race.LaunchGrade = Grade.OVERREV;
        Step();
        Assert.True(message.IsShown);
        Step(1.1);
        Assert.False(message.IsShown);
    }

    [Fact]
    public void EachQuarterOfTheTyreTemperatureIsReportedOnce()
    {
        var message = Find<HudBurnoutView>().GripMessage;
        _race.NormalizedTiresTemperature = .49f;
        Step();
        Assert.True(message.IsShown);
        Step(1.5);
        Assert.False(message.IsShown);
        _race.NormalizedTiresTemperature = .5f;
        Step();
        Assert.True(message.IsShown);
        Assert.Equal(50, _views.Burnout.GripBonus);
    }

    [Fact]
    public void ADestroyedHudNoLongerReceivesEvents()
    {
        Assert.True(_race.HasListeners);
        _hud.DestroyNow();
        Assert.False(_race.HasListeners);
    }
}
