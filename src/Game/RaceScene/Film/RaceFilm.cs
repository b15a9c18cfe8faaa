using System.Numerics;
using QVX.Race.AnimatorStateBehaviour;
using Vantra;

namespace QVX.Race;

/// <summary>
/// The state machine that directs the film of a race. The film never makes the player wait: the first touch of the throttle ends the
/// intro, and from there to the start line there is one cut, in the middle of the burnout. <see cref="FilmSet"/> has the cameras.
/// </summary>
internal static class RaceFilm
{
    public const string Layer = "Film";

    private const string Chase = "Cameras/Chase", Cutscenes = "Timelines/FinishPoint_Timeline/Line";

    /// <summary>Cars within this many metres of each other count as close.</summary>
    private const float Close = 8;

    public static StateMachine Create() => new()
    {
        Parameters =
        {
            Flag("Ready"), Flag("Is_Intro"), Flag("Is_Burnout"), Flag("Is_FWD"), Flag("IntroDone"), Flag("BurnoutGo"), Flag("BurnoutDone"), Flag("OnLine"), Flag("Started"),
            new("PlayerAhead", ParameterKind.Trigger), new("OpponentAhead", ParameterKind.Trigger), new("CarsClose", ParameterKind.Trigger),
            Flag("LastGear"), Flag("FarAway"), Flag("NearFinish"), Flag("Home"), Flag("OpponentWin"), Flag("SlowMo"), Flag("Seen"), Flag("Win"), Flag("Lose"),
            new("Breath", ParameterKind.Float), new(CameraKick.GearParameter, ParameterKind.Float), new(CameraKick.NitroParameter, ParameterKind.Float),
        },
        Layers =
        {
            new(Layer)
            {
                States =
                {
                    Init(), Intro(),
                    Ready("RearReady", "BurnoutRear"), Ready("FrontReady", "BurnoutFront"), Burnout("BurnoutRear"), Burnout("BurnoutFront"), Roll(),
                    StartLine(),
                    Drive("PlayerAhead"), Drive("OpponentAhead"), CarsClose(), LastGear(), FarAway(),
                    PhotoFinish(), SlowMotion(), Finish(),
                    Result(), Cutscene("Won", FilmSet.WonFrom), Cutscene("Lost", FilmSet.LostFrom),
                },
            },
            Modifiers(),
        },
    };

    private static MachineState Init() => new("Init")
    {
        Behaviours = { new RaceInitBehaviour { ParameterName = "Ready" } },
        Transitions = { Transition.To("Intro").When("Ready").When("Is_Intro") },
    };

    private static MachineState Intro() => new("Intro")
    {
        Behaviours =
        {
            new IntroTimelineBehaviour
            {
                ParameterName = "IntroDone", TimelineName = ["Timelines/EyeToEye", "Timelines/Strip"], IsSkippable = true,
                FrontCameraName = "Cameras/RearReady", RearCameraName = "Cameras/RearReady", TrafficLightCameraName = "Cameras/StartLight",
            },
        },
        Transitions =
        {
            Transition.To("StartLine").When("IntroDone").Unless("Is_Burnout"),
            Transition.To("FrontReady").When("IntroDone").When("Is_FWD"),
            Transition.To("RearReady").When("IntroDone"),
        },
    };

    private static MachineState Ready(string name, string burnout) => new(name)
    {
        Behaviours = { new BurnoutActivateBehaviour { ParameterName = "BurnoutGo" } },
        Transitions = { Transition.To(burnout).When("BurnoutGo") },
    };

    private static MachineState Burnout(string name) => new(name)
    {
        Behaviours = { new BurnoutTimelineBehaviour { ParameterName = "BurnoutDone", TimelineName = [$"Timelines/{name}"] } },
        Transitions = { Transition.To("Roll").When("BurnoutDone") },
    };

    private static MachineState Roll() => new("Roll")
    {
        Behaviours = { new MovedToStartBehaviour { ParameterName = "OnLine" } },
        Transitions = { Transition.To("StartLine").After(FilmSet.RollSeconds), Transition.To("StartLine").When("OnLine") },
    };

    private static MachineState StartLine() => new("StartLine")
    {
        Behaviours = { new RaceStartBehaviour { ParameterName = "Started" }, new TimerBehaviour { ParameterName = "Breath", Speed = .2f }, Home() },
        Transitions = { Transition.To("Finish").When("Home"), Transition.To("CarsClose").When("Started") },
    };

    // On the road. One camera serves all of these states; each may have its own.

    private static MachineState CarsClose()
    {
        var state = Drive("CarsClose", Transition.To("PhotoFinish").When("NearFinish").Unless("OpponentWin"));
        state.Behaviours.Add(NearFinish());
        return state;
    }

    private static MachineState LastGear()
    {
        // A long race ends in this state, however close the cars are.
        var state = Drive("LastGear", Transition.To("PhotoFinish").When("NearFinish").When("CarsClose").Unless("OpponentWin"));
        state.Behaviours.Add(NearFinish());
        state.Behaviours.Add(new ReduceModifiersWeight { ModifiersWeight = .5f }); // so near the car a kick looks twice as hard
        return state;
    }

    private static MachineState FarAway() => Drive("FarAway", Transition.To("CarsClose").Unless("FarAway"));

    private static MachineState Drive(string name, params ReadOnlySpan<Transition> first)
    {
        var state = new MachineState(name)
        {
            Behaviours =
            {
                new CarPositionsBehaviour
                {
                    DistanceBeforePlayer = Close, DistanceAfterPlayer = Close,
                    PlayerAheadParameterName = "PlayerAhead", OpponentAheadParameterName = "OpponentAhead", CarsCloseParameterName = "CarsClose",
                },
                new CarLastGearBehaviour { ParameterName = "LastGear" },
                new PlayerCarFarawayBehaviour { ParameterName = "FarAway", Distance = 25 },
                new CameraSwoopBehaviour { CameraName = Chase, MinDistance = ChaseCamera.Behind, MaxDistance = ChaseCamera.Ahead },
                new CameraNoiseBehaviour
                {
                    CameraName = [Chase], MaxCarSpeedInKMH = 216, MaxAmplitude = .015f, MaxFrequency = 9,
                    AmplitudeCurve = new(new CurveKey(0, 0), new CurveKey(1, 1, 2, 2)), FrequencyCurve = Curve.Constant(1),
                },
                new RaceOpponentFinishedBehaviour { OpponentWinParameterName = "OpponentWin" },
                Home(),
            },
        };
        foreach (var transition in first) state.Transitions.Add(transition);
        state.Transitions.Add(Transition.To("Finish").When("Home"));
        foreach (var target in (string[])["FarAway", "LastGear"])
            if (target != name && name != "FarAway") state.Transitions.Add(Transition.To(target).When(target));
        foreach (var target in (string[])["PlayerAhead", "OpponentAhead", "CarsClose"])
            if (target != name && name is not ("FarAway" or "LastGear")) state.Transitions.Add(Transition.To(target).When(target));
        return state;
    }

    private static RaceFinishBehaviour NearFinish() => new() { ParameterName = "NearFinish", TimeToFinishSec = .2f, CheckOpponentCar = true };
    private static RaceFinishBehaviour Home() => new() { ParameterName = "Home" };

    // At the line.

    private static MachineState PhotoFinish() => new("PhotoFinish")
    {
        Behaviours = { new SlowMotionTriggerBehaviour { ParameterName = "SlowMo", DistanceBetweenCars = Close }, Home() },
        Transitions = { Transition.To("SlowMotion").When("SlowMo"), Transition.To("Finish").When("Home") },
    };

    private static MachineState SlowMotion() => new("SlowMotion")
    {
        Behaviours =
        {
            new SinglePlayerSlowMotionBehaviour
            {
                ParameterName = "Seen", SlowMotionTimeSec = 2.65f, SlowMotionCurve = Curve.Linear((0, 1), (.045f, .13f), (.66f, .13f), (1, 1)),
            },
            new InvertMotionBlur(),
            new SkipFinishBehaviour { ParameterName = "Seen" },
        },
        Transitions = { Transition.To("Result").When("Seen") },
    };

    private static MachineState Finish() => new("Finish")
    {
        Behaviours = { new SkipFinishBehaviour { ParameterName = "Seen" } },
        Transitions = { Transition.To("Result").When("Seen"), Transition.To("Result").After(1.4f) },
    };

    private static MachineState Result() => new("Result")
    {
        Behaviours = { new RaceResultBehaviour { WinParameterName = "Win", LoseParameterName = "Lose" } },
        Transitions = { Transition.To("Won").When("Win"), Transition.To("Lost").When("Lose") },
    };

    /// <param name="from">Offset of the camera from what it looks at. It swings a little aside and back.</param>
    private static MachineState Cutscene(string name, Vector3 from) => new(name)
    {
        Behaviours =
        {
            new FinishCutsceneBehaviour
            {
                FinishCutsceneName = $"{Cutscenes}/{name}", WinningCarAnchorName = $"{Cutscenes}/{name}/Winner", LosingCarAnchorName = $"{Cutscenes}/{name}/Loser",
            },
            new MoveAroundCameraBehaviour
            {
                CameraName = $"Cameras/{name}", StartOffset = from, EndOffset = Vector3.Transform(from, Rotation.About(Vector3.UnitY, 6)),
                Speed = 1 / 40f, SpeedCurve = Curve.EaseInOut(0, 0, 1, 1),
            },
        },
    };

    /// <summary>Animates the effects of shifts and nitro on the cameras, beside the film.</summary>
    private static StateLayer Modifiers() => new("Modifiers")
    {
        States =
        {
            new("Stand") { Transitions = { Transition.To("Drive").When("Started") } },
            new("Drive")
            {
                Behaviours =
                {
                    new CarGearBlendBehaviour { ParameterName = CameraKick.GearParameter, CameraName = Chase, Seconds = .28f, Curve = Curve.Linear((0, 1), (1, 0)), GearFovIncrease = 1 },
                    new CarNitroBlendBehaviour { ParameterName = CameraKick.NitroParameter, Curve = new(new CurveKey(0, 0), new CurveKey(.12f, 1), new CurveKey(.7f, 1), new CurveKey(1, 0)) },
                },
            },
        },
    };

    private static MachineParameter Flag(string name) => new(name, ParameterKind.Bool);
}
