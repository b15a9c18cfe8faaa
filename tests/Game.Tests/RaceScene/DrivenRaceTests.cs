using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Net;
using QVX.Race;
using QVX.Race.TrafficLight;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Ref;
using QVX.Tests.Session;
using QVX.Tutorial;
using QVX.UI;
using Vantra;
using Vantra.Ui;
using Vyro;

namespace QVX.Tests;

/// <summary>Races driven by keyboard, from the first touch of the throttle to the result.</summary>
[Trait("Length", "long")]
public class DrivenRaceTests
{
    [Fact]
    public void TheHudShowsWhatTheRaceRecords()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        var (mode, hud) = (stage.Mode, stage.Hud);
        var shown = new List<Grade>();
        hud.Gear.OnGearUp += shown.Add;

        stage.Press(Key.N); // too early, without any effect
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => mode.RaceIsPrepared);
        stage.Press(Key.N);
        stage.Press(Key.Return);
        Assert.Equal(0, Scenes.Find<LaneBars>()!.Rival); // on the line, not missing
        stage.StepUntil(() => mode.RaceIsStarted);
        Assert.Equal((0, 1), (mode.PlayerRaceStats.RaceActions.Count, mode.PlayerCar!.Vyro!.CommonCar.PhysCar.Engine.Nitro.Attempts));

        // Once too early, then when the shift light is on.
        stage.StepUntil(() => hud.Gear.Grade == Grade.GOOD && !mode.PlayerCar.Vyro.IsShifting);
        stage.Press(Key.Return);
        stage.Press(Key.Return); // ignored during a gear change
        Assert.Single(mode.PlayerRaceStats.Shifts);
        stage.Press(Key.N);
        Assert.True(mode.PlayerCar.Vyro.IsNitroActive);
        var nitro = Scenes.Find<HudNitroView>()!.NitroButton;
        stage.StepUntil(() =>
        {
            if (hud.Gear is { IsEnabled: true, Grade: Grade.PERFECT } && !mode.PlayerCar.Vyro.IsShifting) stage.Press(Key.Return);
            // A close finish is shown without the HUD.
            if (Screens.CurrentScreen is HUDScreen { IsActive: true }) Assert.InRange(hud.RaceInfo.Time - mode.RaceTime, -.001f, .001f);
            if (mode.PlayerCar.Vyro.IsNitroActive) Assert.True(nitro.IsInteractable); // not grey while it burns
            return mode.PlayerFinishedTime > 0;
        });

        Assert.Equal(mode.PlayerRaceStats.Shifts, shown);
        Assert.Contains(Grade.PERFECT, shown);
        Assert.Equal(shown.Count + 1, hud.Gear.Value); // not neutral, in which the car coasts from now on
        stage.StepUntil(() =>
        {
            Assert.False(hud.Tachometer.UseTc);
            return stage.Race.IsWin is not null;
        });
        stage.Step();
        Assert.Equal(mode.PlayerFinishedTime < mode.OpponentFinishedTime, stage.Race.IsWin);
        string[] texts = [.. Scenes.FindAll<Label>().Select(label => label.Text)];
        Assert.Contains(mode.PlayerFinishedTime.ToString("00.000"), texts);
        Assert.Contains(mode.OpponentFinishedTime.ToString("00.000"), texts);
        Assert.False(Screens.IsInStack<HUDScreen>());
    }

    [Theory, InlineData(Key.Space), InlineData(Key.None)]
    public void TheThrottleWorksBySliderKeyOrGamepadAndTheCountdownIsShownBesideTheTree(Key key)
    {
        var settings = RaceStage.Settings();
        (settings.IsAccelerometerSlider, settings.TrafficLightBalance) = (true, new DragTrafficLightBalance { Template = AssetRef.Parse("TrafficLights/Drag") });
        using var stage = new RaceStage(settings);
        var shown = new List<string>();
        Input.Feed(key == Key.None ? new InputEvent(InputKind.PadDown) { PadButton = PadButton.RightShoulder } : InputEvent.Press(key));
        stage.StepUntil(() => stage.Mode.RaceIsPrepared);
        Assert.Equal(1, stage.Hud.Accelerator.Value);
        var count = Scenes.Find<HudViews>()!.StartCount;
        stage.StepUntil(() =>
        {
            if (count.Text is { Length: > 0 } text && shown.LastOrDefault() != text) shown.Add(text);
            return stage.Mode.RaceTime > .1f;
        });
        Assert.Equal(["3", "2", "1", "lbl_go".Localize()], shown);
    }

    /// <summary>Press and release are in one frame, as on a touchpad.</summary>
    [Fact]
    public void ATapThatBeginsTheRaceIsNoLongerAskedFor()
    {
        using var stage = new RaceStage(RaceStage.Settings(hasBurnout: true));
        for (var i = 0; i < 30; i++) stage.Step();
        var hint = Scenes.Find<DriverHint>()!;
        Assert.Equal("lbl_hint_throttle".Localize(), hint.Text);
        Input.Feed(InputEvent.Press(Key.Space));
        Input.Feed(InputEvent.Release(Key.Space));
        for (var i = 0; i < 30; i++) stage.Step();
        Assert.Equal((true, "lbl_hint_revs".Localize()), (stage.Mode.RaceIsPrepared, hint.Text));
    }

    [Fact]
    public void TheMessageOfThePhaseReturnsWhenASilentServerAnswers()
    {
        using var stage = new RaceStage(RaceStage.Settings(hasBurnout: true));
        stage.Step();
        var messages = Scenes.Find<HudMessages>()!;
        messages.ReportSilence(true);
        Assert.Equal("msg_connection_title".Localize(), messages.Text.Text);
        stage.Step(); // the server answers
        Assert.Equal("lbl_hud_burnout".Localize(), messages.Text.Text);
    }

    [Fact]
    public void DisconnectingTheGamepadPausesTheRaceWithAMessage()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        Input.Feed(new(InputKind.PadConnected));
        Input.Feed(new(InputKind.PadDown) { PadButton = PadButton.RightShoulder });
        stage.Step();
        Input.Feed(new(InputKind.PadDisconnected));
        stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true });
        Assert.Equal(("lbl_race_pad", 0f), (ConfirmPopup.GetPresenter().Model.MessageTextKey, GameTime.Scale));
    }

    /// <summary>A server verifies races, so its simulation must give identical times.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SimulatingTheRaceAgainGivesTheSameTimes(bool hasBurnout)
    {
        var settings = RaceStage.Settings(hasBurnout);
        settings.UpgradesRandomSeed = 20261231;
        using var stage = new RaceStage(settings);
        var driver = new TestDriver(stage.Press);
        stage.StepUntil(() =>
        {
            driver.Drive();
            return stage.Mode is { PlayerFinishedTime: > 0, OpponentFinishedTime: > 0 };
        });
        driver.LetGo();

        var (mode, track) = (stage.Mode, new TrackSettings(hasBurnout, stage.Mode.IsWetAsphalt, stage.Mode.Distance));
        var (car, inputs) = (Build(settings.PlayerUpgrades), mode.PlayerRaceStats.ToCarRaceDetails());
        if (hasBurnout)
        {
            // The temperature of the tyres follows from the throttle, whatever the client claims.
            Assert.InRange(stage.Hud.Burnout.NormalizedTiresTemperature, .3f, 1);
            Assert.Equal(inputs.Burnout, BurnoutReplay.LimitGrip(car, inputs));
            var most = BurnoutReplay.LimitGrip(car, inputs with { Burnout = long.MaxValue, StartAccelerations = [.. inputs.StartAccelerations!.Take(inputs.StartAccelerations!.Count / 10)] });
            Assert.InRange((float)most / inputs.Burnout, .01f, .8f); // a short burnout
            Assert.Equal(0, BurnoutReplay.LimitGrip(car, inputs with { Burnout = long.MaxValue, StartAccelerations = null }));
        }
        Assert.Equal(mode.PlayerFinishedTime, DragRaceLogic.RunRace(car, track, inputs));
        Assert.Equal(mode.OpponentFinishedTime, RaceRival.SimulateFinishTime(Build(settings.OpponentUpgrades), track, settings.OpponentUpgrades, settings.UpgradesRandomSeed));

        Plugins.Vyro.Common.Models.CommonCar Build(RaceCarUpgradeParams upgrades) => RaceCarFactory.CreateCar(Session.TestContent.Cars["mizara_kado"], mode.IsWetAsphalt, upgrades);
    }

    [Theory, InlineData(.4f), InlineData(-1.5f)]
    public void WhenPractisingTheLaunchThePlayerStartsTheCar(float reaction)
    {
        var settings = RaceStage.Settings(opponent: null);
        settings.IsManualStart = true;
        using var stage = new RaceStage(settings);
        var sound = new CountedBeats();
        RaceDependencies.Current.Sound = sound;
        var (mode, hud) = (stage.Mode, stage.Hud);
        stage.StepUntil(() => Scenes.Find<LampsCountdownUi>() is not null); // loaded by another thread
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => mode.RaceIsPrepared && mode.TimeToStart <= -reaction);
        var car = mode.PlayerCar!.Vyro!.CommonCar;
        Assert.Equal((true, false, false, false), (hud.Start.IsActive, hud.Gear.IsActive, hud.Nitro.IsEnabled, car.IsStarted));
        stage.Press(Key.Return);
        stage.Step();
        Assert.Equal((false, reaction > 0, reaction < 0), (hud.Start.IsActive, car.IsStarted, car.IsFalseStart));
        var (message, count) = (Scenes.Find<HudShiftingFeedbackView>()!.Message, Scenes.Find<HudViews>()!.StartCount);
        Assert.Equal(reaction < 0, message.Text == "lbl_result_false".Localize());
        var digit = count.Text;
        stage.StepUntil(() =>
        {
            if (reaction < 0) Assert.Contains(count.Text, (string[])[digit, ""]); // nothing is left to count down to
            return mode.RaceTime > .5f;
        });
        Assert.Equal((reaction > 0, reaction > 0 ? 4 : 2), (count.Text == "lbl_go".Localize(), sound.Beats));
        stage.StepUntil(() => stage.Race.IsWin is not null);
        Assert.Equal(reaction > 0, stage.Race.IsWin);
    }

    /// <summary>A duel does not wait for players whose scene loads slowly.</summary>
    [Fact]
    public void APlayerWhoJoinsAfterTheCountdownHearsOneSoundInsteadOfFourAtOnce()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        stage.Mode.ActivateGame();
        stage.StepUntil(() => stage.Mode.RaceTime > .1f);
        var sound = new CountedBeats();
        RaceDependencies.Current.Sound = sound;
        Assert.True(new LogicTrafficLightCountdown(stage.Mode, 3).IsLightOn(TrafficLightLamp.CountDownGo));
        Assert.Equal(1, sound.Beats);
    }

    private sealed class CountedBeats : IRaceSound
    {
        public int Beats { get; private set; }

        public void PlayCount(bool isStart) => Beats++;
        public void SelectWeather(bool isWet) { }
        public void StartCars(CarBuilder.CarData player, CarBuilder.CarData? opponent) { }
        public void PlayGearSound(Grade grade) { }
        public void PlayWinLose(bool isWin) { }
        public void StopEnvironment() { }
    }

    /// <summary>Otherwise the reaction would be measured while time stands still.</summary>
    [Fact]
    public void TheCarCannotBeLaunchedDuringTheCountdownAfterAPause()
    {
        var settings = RaceStage.Settings(opponent: null);
        settings.IsManualStart = true;
        using var stage = new RaceStage(settings);
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Mode.RaceIsStarted);
        stage.Press(Key.Escape);
        stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup && Screens.IsInputEnabled);
        stage.Press(Key.Escape);
        stage.StepUntil(() => Scenes.Find<HudViews>()!.StartCount.Text == "2");
        var car = stage.Mode.PlayerCar!.Vyro!.CommonCar;
        stage.Press(Key.Return);
        Assert.False(car.IsStarted);
        stage.StepUntil(() => GameTime.Scale == 1);
        stage.Press(Key.Return);
        Assert.True(car.IsStarted);
    }

    [Fact]
    public void TheBurnoutLeavesTheCarUnchangedAndOnTheLine()
    {
        using var stage = new RaceStage(RaceStage.Settings(hasBurnout: true));
        var (mode, car) = (stage.Mode, stage.Mode.PlayerCar!);
        var simulated = car.Vyro!.CommonCar;
        var body = simulated.PhysCar.GetRigidBody();
        Assert.Equal(stage.Race.BurnoutPoint.Position.X, car.FrontLocatorPosition.X, .02f);
        var before = (body.matrix, body.LocalCenterMass, simulated.PhysCar.finaldrive, simulated.PhysCar.GetGearRatio(1), simulated.CarDesc.engine.inertiaRatio);

        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => mode.RaceIsPrepared);
        stage.StepUntil(() => car.Vyro.GetWheel(WheelIndex.RearRight).smokeVelocity.Length() > 10);
        Assert.False(stage.Hud.Gear.IsActive);
        stage.StepUntil(() => mode.RaceIsBurnouted);
        Assert.Equal(before, (body.matrix, body.LocalCenterMass, simulated.PhysCar.finaldrive, simulated.PhysCar.GetGearRatio(1), simulated.CarDesc.engine.inertiaRatio));

        stage.StepUntil(() => mode.RaceIsMovedToStart);
        for (var i = 0; i < 30; i++) stage.Step();
        Assert.Equal(stage.Race.StartPoint.Position.X, car.FrontLocatorPosition.X, .02f);
        Assert.Equal(stage.Race.StartPointOpponent.Position.X, mode.OpponentCar!.FrontLocatorPosition.X, .02f);
    }

    [Fact]
    public void TheRaceIsPausedWhileThePlayerIsAskedWhetherToLeave()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Mode.RaceIsPrepared);
        TimeScaler.Set(.1f);
        TimeScaler.Resume(1).Forget(); // as after a dialogue
        stage.Press(Key.Escape);
        stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true });
        var tick = stage.Mode.Loop.FixedTick;
        for (var i = 0; i < 60; i++) stage.Step();
        Assert.Equal(tick, stage.Mode.Loop.FixedTick);

        stage.Press(Key.Escape);
        stage.StepUntil(() => stage.Mode.Loop.FixedTick > tick + 10);
        Assert.Equal(1, GameTime.Scale);
    }

    [Fact]
    public void TheQuestionWhetherToLeaveClosesWhenTheRaceEnds()
    {
        using var stage = new RaceStage(RaceStage.Settings(opponent: null));
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Mode.RaceIsStarted);
        stage.Press(Key.Escape);
        stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true });
        TimeScaler.Release(); // a duel does not wait for the answer
        stage.StepUntil(() => stage.Race.IsWin is not null);
        Assert.False(Screens.IsInStack<ConfirmPopup>());
    }

    [Fact]
    public void AShortMessageDoesNotPreventPausing()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        InfoPopup.Open("lbl_race_failed");
        stage.StepUntil(() => InfoPopup.Screen.IsActive);
        stage.Step();
        stage.Press(Key.Escape);
        Assert.IsType<ConfirmPopup>(Screens.CurrentScreen);
    }

    [Fact]
    public void TheInstrumentsStayAsTheyWereWhenThePlayerLeaves()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Hud.Gear.IsEnabled);
        stage.Press(Key.Escape);
        stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup);
        stage.Race.End();
        TimeScaler.Release();
        stage.Step();
        Assert.False(stage.Hud.Gear.IsEnabled);
    }

    /// <summary>The ticket is returned if the race has not started yet.</summary>
    [Theory, InlineData(false, "lbl_race_leave"), InlineData(true, "lbl_race_leave_ticket")]
    public void ThePlayerIsWarnedBeforeLosingATicket(bool hasBegun, string question)
    {
        var settings = RaceStage.Settings();
        settings.RaceBalance = new() { Mode = RaceMode.Divisions, TicketCost = 1 };
        using var stage = new RaceStage(settings);
        if (hasBegun) Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Mode.RaceIsPrepared == hasBegun);
        stage.Press(Key.Escape);
        stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true });
        Assert.Equal(question, ConfirmPopup.GetPresenter().Model.MessageTextKey);
    }

    [Fact]
    public void ThePressThatClosesADialogueDoesNotOpenAQuestion()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        DialogPopup.OpenFadeDialogs("npc_lo", DialogPopup.NpcType.CharacterLo, pauseTime: true, fade: 0, "lbl_tip_1").Forget();
        stage.StepUntil(() => Screens.CurrentScreen is DialogPopup { TextLabel.IsFinished: true } && Screens.IsInputEnabled);
        stage.Press(Key.Escape);
        stage.StepUntil(() => Screens.CurrentScreen is not DialogPopup && Screens.IsInputEnabled);
        Assert.IsType<HUDScreen>(Screens.CurrentScreen);

        stage.Press(Key.Escape);
        Assert.IsType<ConfirmPopup>(Screens.CurrentScreen);
    }

    /// <summary>
    /// This gives players time to find the controls again, and presses in that time have no effect. If the race is paused once more,
    /// the car stays where it was.
    /// </summary>
    [Fact]
    public void AMovingCarContinuesAfterACountdown()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Mode is { RaceIsStarted: true, RaceTime: > 1 });
        var (count, shown) = (Scenes.Find<HudViews>()!.StartCount, new List<string>());
        AskAndStay();
        var tick = stage.Mode.Loop.FixedTick;
        stage.StepUntil(() => count.Text == "1");
        AskAndStay();
        stage.StepUntil(() => count.Text == "3");
        var controls = (stage.Hud.Gear.Value, stage.Hud.Nitro.Progress);
        stage.Press(Key.Return); // as if answering twice
        stage.Press(Key.N);
        stage.StepUntil(() =>
        {
            if (count.Text is { Length: > 0 } text && shown.LastOrDefault() != text) shown.Add(text);
            return stage.Mode.Loop.FixedTick > tick;
        });
        Assert.Equal(["3", "2", "1"], shown);
        Assert.Equal(1, GameTime.Scale);
        Assert.Equal(controls, (stage.Hud.Gear.Value, stage.Hud.Nitro.Progress));

        void AskAndStay()
        {
            stage.Press(Key.Escape);
            stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup && Screens.IsInputEnabled);
            stage.Press(Key.Escape);
            stage.StepUntil(() => Screens.CurrentScreen is HUDScreen);
        }
    }

    /// <summary>Otherwise, the car would start before the player can open the throttle again.</summary>
    [Fact]
    public void APauseJustBeforeTheStartEndsWithACountdown()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        stage.StepUntil(() => Scenes.Find<LampsCountdownUi>() is not null); // loaded by another thread; its digits would replace those of the pause
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Mode is { RaceIsPrepared: true, TimeToStart: < .3f });
        Input.Feed(new(InputKind.FocusLost));
        stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup && Screens.IsInputEnabled);
        stage.Press(Key.Escape);
        var count = Scenes.Find<HudViews>()!.StartCount;
        stage.StepUntil(() => GameTime.Scale == 1 || count.Text == "3");
        Assert.Equal(0, GameTime.Scale);
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => GameTime.Scale == 1);
        Assert.Equal((false, 1), (stage.Mode.RaceIsStarted, stage.Hud.Accelerator.Value));
    }

    /// <summary>The race server runs in real time, so the test ends when the race starts.</summary>
    [Theory, InlineData(DragRace.TypeServer.Local), InlineData(DragRace.TypeServer.Remote)]
    public void ARaceWithAServerStartsOverABadConnection(DragRace.TypeServer type) => RunWithServer(type, (race, _) =>
    {
        Assert.Equal((2, "mizara_kado", true), (race.DragRaceProvider.Cars.Count, race.DragRaceProvider.PlayerCar!.AssetName, race.DragRaceProvider.OpponentCar is not null));
    });

    /// <summary>The server's time arrives half a second after the car has crossed the line on the screen.</summary>
    [Fact]
    public void ClockAndButtonsEndAtTheLineAlsoWhileTheServersTimeIsMissing() => RunWithServer(DragRace.TypeServer.Remote, (race, until) =>
    {
        var (mode, hud) = (race.DragRaceProvider, HUDScreen.GetPresenter().Model);
        until(() => hud is { Gear.IsEnabled: true, Nitro.IsEnabled: true } && mode.RaceTime > .1f);
        mode.Logic.GiveUp(mode.Loop.FixedTick); // records a time here, but not on the server
        var frames = 0;
        until(() => ++frames > 5);
        Assert.Equal((0, false, false, DragRaceLogic.MaxTimeRace), (mode.PlayerFinishedTime, hud.Gear.IsActive, hud.Nitro.IsActive, hud.RaceInfo.Time));
    });

    [Fact]
    public void APlayerWhoWaitsForASlowRivalInADuelIsToldSo() => RunWithServer(DragRace.TypeServer.Remote, (race, until) =>
    {
        var messages = Scenes.Find<HudMessages>()!.Text;
        until(() => messages.Text == "lbl_hud_ready".Localize());
        var ready = GameTime.Now;
        until(() => GameTime.Now > ready + 2.5); // this message has gone
        race.ShowsFinish = false; // as after the player's own finish
        var finished = GameTime.Now;
        until(() => messages.Text == "lbl_hud_waiting".Localize());
        Assert.InRange(GameTime.Now - finished, .9, 2); // not at once: the rival may be just behind
    });

    [Fact]
    public void ShiftAndNitroPressedTogetherBothReachTheServer() => RunWithServer(DragRace.TypeServer.Remote, (race, until) =>
    {
        var (car, hud) = (race.DragRaceProvider.PlayerCar!.Vyro!, HUDScreen.GetPresenter().Model);
        until(() => hud is { Gear.IsEnabled: true, Nitro.IsEnabled: true });
        Input.Feed(InputEvent.Press(Key.Return));
        Input.Feed(InputEvent.Press(Key.N));
        var frames = 0;
        until(() => car is { Gear: 2, IsNitroActive: true } || ++frames > 300);
        Assert.Equal((2, true), (car.Gear, car.IsNitroActive));
    });

    private static void RunWithServer(DragRace.TypeServer type, Action<DragRace, Action<Func<bool>>> test)
    {
        var server = new RaceServer(port: 0, NetCommon.DefaultKey, loopbackOnly: true);
        foreach (var id in (string[])["1", "2"])
            server.Updater.AddCar(id, "mizara_kado", RaceServerUpdater.CreateCar(TestContent.Cars["mizara_kado"], isWetAsphalt: true, RaceCarUpgradeParams.DefaultNitro), carId: null, enableAI: id == "2", upgradeRandState: 0);
        server.Updater.DragRace.SetupRace(200, isWetAsphalt: true, isBurnout: false);
        server.Run();
        using var loop = new GameLoop();
        GameApp.Register();
        Scenes.Load("RaceDragStripV2Night");
        var race = DragRace.Current!;
        (race.Server, race.Port, race.MinLatency, race.MaxLatency, race.LostChance) = (type, server.Server.LocalPort, 20, 60, 5);
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        if (race.IsOnline) Assert.NotEqual("lbl_hint_throttle".Localize(), Scenes.Find<DriverHint>()!.Text); // it begins when the rival has come
        Until(() => race.DragRaceProvider.RaceIsPrepared);
        test(race, Until);
        server.Stop().Forget();

        void Until(Func<bool> condition) => TestWait.Until(condition, () =>
        {
            loop.Step(1 / 60.0, draws: false);
            Thread.Sleep(1);
        });
    }

    [Theory, InlineData(false, 3.5), InlineData(true, 2.5)]
    public void APlayerWhoHasFinishedDoesNotWaitLongForTheRival(bool presses, double longest)
    {
        var settings = RaceStage.Settings(opponent: "pomlo_tik");
        (settings.OwnerCar, settings.RaceDistance) = ("xarion_null", Distance.Distance14);
        using var stage = new RaceStage(settings);
        var driver = new TestDriver(stage.Press);
        stage.StepUntil(() =>
        {
            driver.Drive();
            return stage.Mode.PlayerFinishedTime > 0;
        });
        var home = GameTime.UnscaledNow;
        stage.StepUntil(() =>
        {
            if (presses && GameTime.UnscaledNow > home + 1.5) stage.Press(Key.Return);
            return stage.Race.IsWin is not null;
        });
        Assert.InRange(stage.Mode.OpponentFinishedTime, stage.Mode.PlayerFinishedTime + 3, 20);
        Assert.InRange(GameTime.UnscaledNow - home, 1.4, longest);
        Assert.Equal(1, GameTime.Scale);
    }

    [Theory, InlineData(false, true), InlineData(true, false)]
    public void ARaceWithoutARivalIsWonUnlessThereWasAFalseStart(bool startsEarly, bool wins)
    {
        using var stage = new RaceStage(RaceStage.Settings(opponent: null));
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Mode.RaceIsPrepared);
        if (startsEarly) stage.Mode.StartCar();

        stage.StepUntil(() => stage.Race.IsWin is not null);
        Assert.Equal(wins, stage.Race.IsWin);

        Scenes.Load("World/Strip");
        Assert.Null(DragRace.Current);
        Assert.Null(Scenes.Find<VantraMainLoop>()); // it is not part of the scene
    }
}
