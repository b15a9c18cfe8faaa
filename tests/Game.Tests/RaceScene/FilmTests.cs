using System.Numerics;
using QVX.Customizer;
using QVX.Race;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>The sequence of camera states in a race driven by keyboard.</summary>
[Trait("Length", "long")]
public class FilmTests
{
    private const string Road = " PlayerAhead OpponentAhead CarsClose ";

    [Theory]
    [InlineData("velletto_sparra", "pomlo_tik", true, "Init Intro RearReady BurnoutRear Roll StartLine ~ Finish Result Won")]
    [InlineData("kettra_boxen", "velletto_sparra", true, "Init Intro FrontReady BurnoutFront Roll StartLine ~ Finish Result Lost")]
    [InlineData("mizara_kado", null, false, "Init Intro StartLine ~ Finish Result Won")]
    public void TheStatesFollowTheRace(string car, string? rival, bool hasBurnout, string expected)
    {
        var settings = RaceStage.Settings(hasBurnout, rival);
        settings.OwnerCar = car;
        using var stage = new RaceStage(settings);
        var machine = Scenes.Find<StateMachine>()!;
        var driver = new TestDriver(stage.Press);
        var seen = new List<string> { "Init", "Intro" };
        stage.StepUntil(() =>
        {
            driver.Drive();
            var state = Road.Contains($" {machine.GetState().Name} ") ? "~" : machine.GetState().Name;
            if (seen[^1] != state) seen.Add(state);
            return stage.Race.IsWin is not null;
        });
        Assert.Equal(expected, string.Join(" ", seen));
        Assert.Equal(expected.EndsWith("Won"), stage.Race.IsWin);
        Assert.Equal(1, GameTime.Scale);
    }

    // In a long race they are in their last gear by then.
    [Theory, InlineData(Distance.Distance18, "CarsClose"), InlineData(Distance.Distance1, "LastGear")]
    public void AClosePhotoFinishIsShownInSlowMotion(Distance distance, string before)
    {
        var settings = RaceStage.Settings();
        settings.RaceDistance = distance;
        using var stage = new RaceStage(settings);
        var (machine, driver, slowest, last) = (Scenes.Find<StateMachine>()!, new TestDriver(stage.Press), 1f, "");
        stage.StepUntil(() =>
        {
            var (own, other) = (stage.Mode.PlayerCar!, stage.Mode.OpponentCar!);
            if (stage.Mode.PlayerFinishedTime == 0) driver.Drive();
            if (stage.Mode.RaceIsStarted && stage.Mode.PlayerFinishedTime == 0) other.Vyro!.CommonCar.SetMatrix(own.Vyro!.CommonCar.PhysCar.GetRigidBody().matrix);
            if (machine.GetState().Name == "SlowMotion") slowest = MathF.Min(slowest, GameTime.Scale);
            else if (stage.Mode.PlayerFinishedTime == 0 && machine.GetState().Name != "PhotoFinish") last = machine.GetState().Name;
            return stage.Race.IsWin is not null;
        });
        Assert.Equal(before, last);
        Assert.Equal(.13f, slowest, .01f);
        Assert.Equal(1, GameTime.Scale);
        Assert.False(SlowMotionCamera.Screen.IsActive);
    }

    /// <summary>Otherwise, the back key could not close the question, which would be the last screen, and the race would continue without a countdown.</summary>
    [Fact]
    public void ACloseFinishDoesNotBeginBelowTheQuestionWhetherToLeave()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => stage.Mode is { RaceIsStarted: true, RaceTime: > 1 });
        stage.Press(Key.Escape);
        stage.Mode.PlayerCar!.Vyro!.CommonCar.PositionByFrontWheel = new(stage.Mode.Distance - .1f, 0, 0); // as if the pause had begun there
        for (var i = 0; i < 5; i++) stage.Step();
        Assert.True(Screens.IsInStack<HUDScreen>());
    }

    /// <summary>Tests different windows, and both cars in the lead by different distances.</summary>
    [Theory, InlineData(.5f, 16 / 9f), InlineData(7.5f, 16 / 10f), InlineData(-.9f, 16 / 10f), InlineData(-7.5f, 21 / 9f)]
    public void TheWinnerIsVisibleAtTheFinishLine(float lead, float aspect)
    {
        using var stage = new RaceStage(RaceStage.Settings());
        var (machine, driver, camera) = (Scenes.Find<StateMachine>()!, new TestDriver(stage.Press), GraphicsController.ActiveInstance!.MainCamera);
        camera.Aspect = aspect;
        CarBuilder.CarData[] cars = [stage.Mode.PlayerCar!, stage.Mode.OpponentCar!];
        var frames = 0;
        stage.StepUntil(() =>
        {
            if (stage.Mode.PlayerFinishedTime == 0) driver.Drive();
            var behind = cars[0].Vyro!.CommonCar.PhysCar.GetRigidBody().matrix * Matrix4x4.CreateTranslation(-lead, 0, 0);
            if (stage.Mode.RaceIsStarted) cars[1].Vyro!.CommonCar.SetMatrix(behind);
            if (machine.GetState().Name != "SlowMotion" || GameTime.Scale > .2f) return frames > 0;
            if (++frames is < 15 or > 80) return false; // they enter the picture, and then come closer
            var noses = Array.ConvertAll(cars, car =>
            {
                var (body, root) = (car.Geometry!.Bounds, car.Root!);
                foreach (var x in (float[])[body.Min.X, body.Max.X])
                    foreach (var z in (float[])[body.Min.Z, body.Max.Z])
                    {
                        var corner = camera.WorldToViewport(root.ToWorldPoint(new(x, .3f, z)));
                        Assert.InRange(corner.X, 0, 1);
                        Assert.InRange(corner.Y, .04f, .96f);
                    }
                return camera.WorldToViewport(root.ToWorldPoint(new(0, .5f, body.Max.Z))).X;
            });
            Assert.Equal(lead > 0, noses[0] > noses[1]);
            return false;
        });
        Assert.InRange(frames, 80, 120);
    }

    /// <summary>How far cars extend to the front differs by half a metre, which is more than their distance in a close finish.</summary>
    [Fact]
    public void TheFinishTimeIsThatOfTheVisibleFrontEnd()
    {
        var settings = RaceStage.Settings(opponent: "maravel_orcan");
        settings.OwnerCar = "pomlo_tik";
        using var stage = new RaceStage(settings);
        var (driver, line, seen) = (new TestDriver(stage.Press), stage.Race.FinishPosition.X, new float[2]);
        stage.StepUntil(() =>
        {
            if (stage.Mode.PlayerFinishedTime == 0) driver.Drive();
            for (var i = 0; i < 2; i++)
            {
                var car = i == 0 ? stage.Mode.PlayerCar! : stage.Mode.OpponentCar!;
                var nose = car.Root!.Position.X + car.Geometry!.Bounds.Max.Z;
                if (seen[i] > 0 || nose < line) continue;
                var now = stage.Mode.Logic.GetRaceFixedTime(stage.Mode.Loop.FixedTick) + GameTime.SinceFixedStep;
                seen[i] = now - (nose - line) / car.Vyro!.Velocity.X;
            }
            return seen.All(static time => time > 0);
        });
        Assert.Equal(stage.Mode.PlayerFinishedTime, seen[0], .004f);
        Assert.Equal(stage.Mode.OpponentFinishedTime, seen[1], .004f);
    }

    /// <summary>After the finish line, the camera keeps following until the result is shown. A rival close behind also finishes in the picture.</summary>
    [Fact]
    public void BothCarsAreSeenBrakingAfterTheFinishLine()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        var (machine, driver, camera) = (Scenes.Find<StateMachine>()!, new TestDriver(stage.Press), GraphicsController.ActiveInstance!.MainCamera);
        CarBuilder.CarData[] cars = [stage.Mode.PlayerCar!, stage.Mode.OpponentCar!];
        Vector3[] seen = [];
        stage.StepUntil(() =>
        {
            if (stage.Mode.PlayerFinishedTime == 0)
            {
                driver.Drive();
                var behind = cars[0].Vyro!.CommonCar.PhysCar.GetRigidBody().matrix * Matrix4x4.CreateTranslation(-12, 0, 0);
                if (stage.Mode.RaceIsStarted) cars[1].Vyro!.CommonCar.SetMatrix(behind);
                if (stage.Race.FinishPosition.X - cars[0].Root!.Position.X < 10) stage.Mode.ActivateNitro();
            }
            if (machine.GetState().Name == "Finish") seen = [.. cars.Select(car => camera.WorldToViewport(car.Root!.Position))];
            return machine.GetState().Name is "Won" or "Lost";
        });
        Assert.Equal(2, seen.Length);
        Assert.All(seen, place =>
        {
            Assert.InRange(place.X, .1f, .9f);
            Assert.InRange(place.Y, .3f, .9f); // the time is shown below
            Assert.InRange(place.Z, 2, 25);
        });
        Assert.All(cars, car => Assert.True(car.Geometry!.Object.Get<CarShaderData>()!.TailLamps > 1));
        for (var i = 0; i < 2; i++) stage.Step();
        Assert.Equal(0, Graphics.Globals.GetFloat("_Speed")); // the cars have stopped, so the road must not be blurred
        Assert.All(cars, car => Assert.False(car.Vyro!.IsNitroActive));
        // The cut to the result moves the cars aside, but their skid marks must stay in the lanes.
        Assert.All(Scenes.Find<WheelSkidMarkRenderer>()!.Vertices.ToArray().Chunk(PatchMesh.VertexCount), mark => Assert.Equal(mark[0].Z, mark[2].Z, .3f));
    }

    [Theory, InlineData("Intro"), InlineData("RearReady"), InlineData("BurnoutRear"), InlineData("Roll"), InlineData("StartLine"), InlineData("OpponentAhead"), InlineData("Finish")]
    public void EscapeCanLeaveTheRaceInEveryPhase(string phase)
    {
        var settings = RaceStage.Settings(hasBurnout: true, "xarion_null");
        settings.OwnerCar = "velletto_sparra";
        using var stage = new RaceStage(settings, untilInstruments: phase != "Intro");
        var (machine, exit) = (Scenes.Find<StateMachine>()!, new CountingExit());
        stage.Race.Exit = exit;
        if (phase is not ("Intro" or "RearReady")) Input.Feed(InputEvent.Press(Key.Space));
        stage.StepUntil(() => machine.GetState().Name == phase);
        stage.Press(Key.Escape);
        if (phase == "Intro") // the first press only ends the intro
        {
            stage.StepUntil(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
            stage.Press(Key.Escape);
        }
        if (phase != "Finish")
        {
            stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true });
            for (var i = 0; i < 30; i++) stage.Step();
            stage.Press(Key.Right); // the default answer is to stay
            stage.Press(Key.Return);
        }
        stage.StepUntil(() => exit.Left + exit.Shown == 1);
        Assert.Equal(1, GameTime.Scale);
    }

    /// <summary>An online race does not wait for players whose scene loads slowly.</summary>
    [Fact]
    public void APlayerWhoArrivesLateSeesTheCurrentStateOfTheRace()
    {
        using var stage = new RaceStage(RaceStage.Settings(hasBurnout: true));
        var machine = Scenes.Find<StateMachine>()!;
        machine.Enabled = false;
        stage.Mode.ActivateGame();
        stage.StepUntil(() => stage.Mode.RaceIsMovedToStart);
        machine.Enabled = true;
        stage.StepUntil(() => machine.GetState().Name == "StartLine");
    }

    [Fact]
    public void APlayerWaitingForASlowRivalCanLeave()
    {
        var settings = RaceStage.Settings(opponent: "pomlo_tik");
        settings.OwnerCar = "xarion_null";
        using var stage = new RaceStage(settings);
        var (machine, driver) = (Scenes.Find<StateMachine>()!, new TestDriver(stage.Press));
        stage.StepUntil(() =>
        {
            driver.Drive();
            return machine.GetState().Name == "Won";
        });
        stage.StepUntil(() => GameTime.Scale > 1); // the rest of the rival's race is sped up
        Assert.False(stage.Mode.RaceIsFinished);
        Input.Feed(new(InputKind.FocusLost));
        stage.Step();
        Assert.IsType<HUDScreen>(Screens.CurrentScreen); // there is nothing left to pause for
        stage.Race.Exit = new CountingExit();
        stage.Press(Key.Escape);
        stage.StepUntil(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true } && Screens.IsInputEnabled);
        var asked = GameTime.Scale;
        ConfirmPopup.GetPresenter().OnConfirm();
        stage.Step();
        Assert.Equal((0, 1), (asked, GameTime.Scale));
    }

    [Fact]
    public void ErrorMessagesWaitForTheEndOfTheRaceButNotForItsSceneToClose()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        AppErrorsHandler.Create();
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new TimeoutException());
        for (var i = 0; i < 30; i++) stage.Step();
        Assert.False(Screens.IsInStack<ErrorPopup>());

        stage.Race.End(); // the list of races is in front of it now
        stage.StepUntil(static () => Screens.CurrentScreen is ErrorPopup { IsActive: true } && Screens.IsInputEnabled);

        Services.Initialization.TrySetResult(true); // but the player cannot be signed in again
        Screens.GoBack();
        stage.StepUntil(static () => Screens.CurrentScreen is LoadingScreen);
        stage.StepUntil(Screens.IsInStack<ErrorPopup>);
        Assert.Single(stage.Errors);
        stage.Errors.Clear();
    }

    private sealed class CountingExit : IRaceExit
    {
        public int Left { get; private set; }
        public int Shown { get; private set; }

        public void ShowResult(DragRace race) => Shown++;

        public void Leave()
        {
            Left++;
            LoadingScreen.Open().Forget(); // each way out starts like this
        }
    }

    /// <summary>Players who know the intro already hold the throttle. That skips the intro, and also counts as the first touch.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void HoldingTheThrottleDuringTheIntroStartsTheRace(bool hasPad)
    {
        using var loop = new GameLoop();
        GameApp.Register();
        Scenes.Load("RaceDragStripV2Night");
        DragRace.Current!.SetupSettings("", RaceStage.Settings());
        while (!DragRace.Current.IsVisible) loop.Step(1 / 60.0, draws: false);
        for (var i = 0; i < 20; i++) loop.Step(1 / 60.0, draws: false);
        Assert.Equal(0, Screens.Count);

        Input.Feed(hasPad ? new(InputKind.PadAxis) { PadAxis = PadAxis.RightTrigger, Value = 1 } : InputEvent.Press(Key.Space));
        for (var i = 0; i < 60; i++) loop.Step(1 / 60.0, draws: false);
        Assert.True(DragRace.Current.DragRaceProvider.RaceIsPrepared);
    }
}
