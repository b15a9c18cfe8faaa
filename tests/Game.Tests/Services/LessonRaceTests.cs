using System.Numerics;
using QVX.Customizer;
using QVX.Race;
using QVX.Tutorial;
using QVX.UI;
using QVX.UI.Tutorial;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>A new player's first race, driven by pressing whatever the finger points at.</summary>
[Trait("Length", "long")]
public sealed class LessonRaceTests : IDisposable
{
    private const double Frame = 1 / 60.0;

    private readonly GameLoop _loop = new();
    private readonly List<string> _steps = [];

    static LessonRaceTests() => GameApp.Register();

    public void Dispose() => _loop.Dispose();

    private static IReadOnlyList<string> Learnt => Services.User.Game.PlayerState.TutorialSteps;
    private static string? Finger => Scenes.Find<TutorialFinger>() is { Planimator: { Object.ActiveInHierarchy: true } shown } ? shown.CurrentStateName : null;

    [Theory, InlineData(true), InlineData(false)]
    public void FollowingTheFingerCompletesEachStepOnce(bool hasBurnout)
    {
        Begin(hasBurnout);
        StepUntil(() => Screens.CurrentScreen is TutorialPopup { IsActive: true });
        Assert.False(Services.RaceEvents.RunningRace!.HasInstruments); // the welcome is part of the intro
        DriveUntil(() => Services.RaceEvents.RunningRace is { IsFinished: true });
        Assert.Equal(1, GameTime.Scale);
        string[] burnout = hasBurnout ? ["burnout_dialog", "burnout_throttle"] : [];
        string[] told = ["welcome_popup", .. burnout, "launch_dialog", "start_throttle", "shift_dialog", "shift_1", "shift_2"];
        Assert.Equal(told, _steps.Take(told.Length));

        Scenes.Load("World/Strip");
        StepUntil(() => Learnt.Contains("TutorialFirstRace"));
        Assert.Contains("FingerNitro", Learnt);
        Assert.False(Services.Tutorial.IsRunningRace);
        Assert.False(Services.Tutorial.TryRunTutorialRace());
    }

    [Fact]
    public void LeavingInTheMiddleDoesNotCompleteTheLesson()
    {
        Begin(hasBurnout: false);
        DriveUntil(() => GameTime.Scale < 1);
        Scenes.Load("World/Strip");
        StepUntil(() => Services.RaceEvents.RunningRace is null);

        Assert.Equal((1, null), (GameTime.Scale, Finger));
        Assert.DoesNotContain("TutorialFirstRace", Learnt);
        Assert.False(Services.Tutorial.TryRunTutorialRace());
    }

    [Fact]
    public void TheResultIsFollowedByTheLastDialogue()
    {
        Begin(hasBurnout: false);
        DriveUntil(() => Services.RaceEvents.RunningRace is { IsFinished: true });
        Assert.DoesNotContain("TutorialFirstRace", Learnt);
        StepUntil(() => Screens.CurrentScreen is TutorialPopup { IsActive: true });
        Assert.True(Screens.IsInStack<RaceResultScreen>());
        StepUntil(() => Learnt.Contains("TutorialFirstRace"));
        Assert.Contains(AnalyticsTutorial.CompleteTutorial, _steps); // advertisers rely on this event
    }

    /// <summary>Its images may arrive after an impatient player has closed it.</summary>
    [Fact]
    public void AWelcomeThatLoadsTooLateDoesNotPauseTheRace()
    {
        Begin(hasBurnout: false);
        StepUntil(() => Screens.CurrentScreen is TutorialPopup { IsActive: true } && Screens.IsInputEnabled);
        Screens.PopScreen<TutorialPopup>().Forget();
        StepUntil(() => !Screens.IsInStack<TutorialPopup>() && GameTime.Scale == 1);
        TutorialPopup.Screen.SetActive(true).Forget();
        StepUntil(() => Services.RaceEvents.RunningRace!.HasInstruments);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void OnePressClosesTheDialogueAndShifts(bool byKey)
    {
        Begin(hasBurnout: false);
        DriveUntil(() => Screens.CurrentScreen is DialogPopup && Services.RaceEvents.RunningRace!.IsStarted);
        StepUntil(() => Finger == "Shift" && Screens.IsInputEnabled);
        if (byKey) Press(Key.Return);
        else Input.Feed(InputEvent.Down(WhereTheFingerPoints()));
        StepUntil(() => Services.RaceEvents.RunningRace!.Car.Gear == 2);
        Assert.IsNotType<DialogPopup>(Screens.CurrentScreen);
    }

    [Fact]
    public void TheFingerNeverPointsAtAnOpenQuestion()
    {
        Begin(hasBurnout: false);
        DriveUntil(() => Finger == "Throttle" && Screens.CurrentScreen is HUDScreen && Screens.IsInputEnabled);
        var hand = Scenes.Find<TutorialFinger>()!.Group;
        Press(Key.Escape);
        StepUntil(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true });
        Assert.Equal(0, hand.Opacity);
        StepUntil(() => Screens.IsInputEnabled);
        Press(Key.Escape);
        StepUntil(() => Screens.CurrentScreen is HUDScreen && hand.Opacity == 1);
    }

    [Fact]
    public void ShiftingIsExplainedOnlyAfterTheQuestionWhetherToLeave()
    {
        Begin(hasBurnout: false);
        DriveUntil(() => Services.RaceEvents.RunningRace!.IsStarted);
        Press(Key.Escape);
        StepUntil(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true });
        for (var i = 0; i < 4 / Frame; i++) _loop.Step(Frame, draws: false);
        Assert.IsType<ConfirmPopup>(Screens.CurrentScreen);
    }

    [Fact]
    public void APlayerWhoHasJustShiftedIsNotToldToShift()
    {
        Begin(hasBurnout: false);
        DriveUntil(() => Screens.CurrentScreen is DialogPopup && Services.RaceEvents.RunningRace!.IsStarted, shiftsAtOnce: true);
        Assert.Equal(1, Services.RaceEvents.RunningRace!.Car.Gear);
        StepUntil(() => GameTime.Scale == 0);
        Assert.Equal(1, Services.RaceEvents.RunningRace!.Car.Gear);
    }

    [Fact]
    public void AnyCarCanBeUsedForTheLessonInItsOriginalState()
    {
        Assert.NotEmpty(SettingsCar.GetCarNames());
        Assert.All(SettingsCar.GetCarNames(), static name =>
        {
            var car = new SettingsCar { CarAsset = name };
            car.OnCarNameValueChanged();
            Assert.Contains(car.StockPaint, car.GetStockPaintMaterials());
            Assert.All(car.Parts, static part => Assert.Contains(part.VariantName, part.Variants));
            Assert.Equal(car.Parts.Select(static part => part.Part), CarCustomizer.From(car.Customization, name).InstalledParts.Keys.Order());
        });
    }

    private void Begin(bool hasBurnout)
    {
        Scenes.Load("World/Strip");
        var signIn = DemoPlayer.SignIn();
        StepUntil(() => signIn.IsCompleted);
        var shipped = Services.Tutorial;
        var tutorial = new TutorialSettingsAsset { Settings = shipped.Settings, Car = shipped.Car, Race = shipped.Race with { HasBurnout = hasBurnout } };
        Services.Set(tutorial);
        tutorial.SetTriggers(Scenes.Find<UITutorialTriggers>()!);
        tutorial.StepCompleted += _steps.Add;
        Assert.True(tutorial.TryRunTutorialRace());
        StepUntil(() => Services.RaceEvents.RunningRace is not null);
    }

    private void DriveUntil(Func<bool> condition, bool shiftsAtOnce = false)
    {
        string? pressed = null;
        StepUntil(() =>
        {
            if (Screens.CurrentScreen is TutorialPopup { IsActive: true }) TutorialPopup.CloseTutorial();
            GameStage.ReadDialogue();
            var finger = Screens.CurrentScreen is DialogPopup || !Screens.IsInputEnabled ? null : Finger;
            if (shiftsAtOnce) Press(Key.Return);
            Input.Feed(finger == "Throttle" ? InputEvent.Press(Key.Space) : InputEvent.Release(Key.Space));
            if (finger != pressed && finger == "Shift") Press(Key.Return);
            if (finger != pressed && finger == "Nitro") Press(Key.N);
            pressed = finger;
            return condition();
        });
    }

    private static Vector2 WhereTheFingerPoints()
    {
        var finger = Scenes.Find<TutorialFinger>()!;
        var ring = (RectTransform)finger.Planimator.Object.Find($"{Finger}/ring")!.Transform;
        var middle = ring.ToWorldPoint(new(ring.Area.Center, 0));
        return new Vector2(middle.X, middle.Y) * finger.Get<Canvas>()!.Scale;
    }

    private static void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        Input.Feed(InputEvent.Release(key));
    }

    private void StepUntil(Func<bool> condition) => TestWait.Until(condition, () => _loop.Step(Frame, draws: false));
}
