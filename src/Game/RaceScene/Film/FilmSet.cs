using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Race;

/// <summary>The cameras of a race's film, what they follow, and the scenes that play by themselves.</summary>
internal static class FilmSet
{
    public const float RollSeconds = 5;

    private const string Brain = "brain", Next = "next";
    private const float IntroSeconds = 4, FaceSeconds = 1.3f, BurnoutHalf = 5, BurnoutSeconds = 9.8f;

    /// <summary>Duration of the blend when the player has skipped a scene.</summary>
    private const float SkipSeconds = .8f;

    // Offsets of the cameras after the race, from what they look at.
    public static readonly Vector3 WonFrom = new(9.4f, .1f, 1.3f), LostFrom = new(-8.2f, .1f, 4.4f);

    /// <param name="camera">Already attached to its object.</param>
    public static SceneObject Create(Camera camera)
    {
        var brain = new CameraBrain { BlendSeconds = 0 }; // the film's cameras blend by themselves
        camera.Object.Add(brain);
        var machine = RaceFilm.Create();

        SceneObject player = new("PlayerCarAnchor"), wheel = new("CameraLookAt");
        SceneObject eyes = new("EyeToEye", active: false), strip = new("Strip", active: false);
        SceneObject won = Place("WonAim", 17, .9f, .9f), lost = Place("LostAim", 17, .85f, 1.2f);
        // The race times the body of a car whose front axle stood on the start line, so the painted finish line lies that much nearer.
        var line = Place("Line", -StripTrack.AxleMetres, 0, 0);
        line.Add(won);
        line.Add(lost);
        line.Add(Cars("Won", new(.56f, 1, .05f), Place("Winner", 17, 0, .9f, 68), Place("Loser", 6.5f, 0, 5, 90)));
        line.Add(Cars("Lost", new(.07f, .08f, .1f), Place("Winner", 35, 0, -2.6f, 74), Place("Loser", 16, 0, 1.4f, 90)));

        var cameras = new SceneObject("Cameras")
        {
            CameraOn("Grid", strip, Move(FilmViews.Grid)), // never visible, but everything in its view is prepared for drawing: the cars, wherever they stand
            CameraOn("Gantry", strip, Move(FilmViews.Gantry)),
            CameraOn("OwnNose", eyes, Move(FilmViews.OwnNose, FilmViews.OwnNose.Translate(-.5f), FaceSeconds)),
            CameraOn("RivalsNose", eyes, Move(FilmViews.RivalsNose, FilmViews.RivalsNose.Translate(-.5f), FaceSeconds)),
            CameraOn("Between", eyes, Move(FilmViews.Between)),
            CameraOn("RearReady", wheel, Move(FilmViews.Rear)),
            CameraOn("FrontReady", wheel, new MovingCamera { Moves = [new(FilmViews.Front, FilmViews.Front, 1)], BlendSeconds = 1.4f }), // along the car to its nose
            CameraOn("Rear", wheel, Glide(FilmViews.Rear, FilmViews.RearEnd)),
            CameraOn("Front", wheel, Glide(FilmViews.Front, FilmViews.FrontEnd)),
            CameraOn("Face", player, Move(FilmViews.Face, FilmViews.FaceEnd, BurnoutSeconds - BurnoutHalf)),
            CameraOn("Roll", player, new RollCamera { BlendSeconds = RollSeconds }),
            CameraOn("StartLight", player, new LineCamera { BlendSeconds = SkipSeconds }, new BreathingCamera { Machine = machine, ParameterName = "Breath" }),
            CameraOn("Chase", player, Chase(machine), new VirtualCameraFovMultiplier(), new CameraNoise { AmplitudeGain = 0 }),
            CameraOn("Finish", player, new RunOutCamera()),
            CameraOn("SlowMotion", line, new PhotoFinishCamera { AcrossSeconds = 1.5f }),
            CameraAimedAt("Won", won, WonFrom, new(32) { Center = new(.55f, .5f) }, new PanelCamera { BesidePanel = new(30) { Center = new(.7f, .5f) } }),
            CameraAimedAt("Lost", lost, LostFrom, new(34) { Center = new(.7265f, .5f) }),
        };

        // The last shot of each intro already blends to the camera of the next state.
        const float faces = 2 * FaceSeconds;
        eyes.Add(NewTimeline(new("OwnNose", 0, FaceSeconds), new("RivalsNose", FaceSeconds, faces), new("Between", faces, IntroSeconds), new(Next, faces, IntroSeconds)));
        strip.Add(NewTimeline(new("Gantry", 0, IntroSeconds), new(Next, 0, IntroSeconds)));
        return new("film")
        {
            machine,
            new StateDrivenCamera
            {
                Machine = machine,
                Instructions =
                {
                    In("Init", "Grid"), In("Intro", "StartLight"), In("RearReady"), In("FrontReady"), In("Roll"), In("StartLine", "StartLight"),
                    In("PlayerAhead", "Chase"), In("OpponentAhead", "Chase"), In("CarsClose", "Chase"), In("LastGear", "Chase"), In("FarAway", "Chase"),
                    In("SlowMotion"), In("Finish"), In("Won"), In("Lost"),
                },
            },
            cameras,
            new SceneObject("Other") { player, new SceneObject("OpponentCarAnchor"), wheel },
            new SceneObject("Timelines")
            {
                eyes, strip, new SceneObject("FinishPoint_Timeline") { line },
                new SceneObject("BurnoutRear", active: false) { Burnout("Rear"), new BurnoutTimelineSyncSpeed() },
                new SceneObject("BurnoutFront", active: false) { Burnout("Front"), new BurnoutTimelineSyncSpeed() },
            },
        };

        VirtualCamera Find(string name) => cameras.Find(name)!.Get<VirtualCamera>()!;

        StateDrivenCamera.Instruction In(string state, string? name = null) => new(StateMachine.Hash($"{RaceFilm.Layer}.{state}"), Find(name ?? state));

        TimelinePlayer Burnout(string half) => NewTimeline(new(half, 0, BurnoutHalf), new("Face", BurnoutHalf, BurnoutSeconds));

        TimelinePlayer NewTimeline(params (string Camera, double Start, double End)[] shots)
        {
            var player = new TimelinePlayer { Timeline = new(new CameraTrack(Brain, Array.ConvertAll(shots, static shot => new CameraShot(shot.Start, shot.End, shot.Camera)))) };
            foreach (var (name, _, _) in shots)
                if (name != Next) player.SetReference(name, Find(name));
            return player.Bind(Brain, brain);
        }
    }

    private static ChaseCamera Chase(StateMachine machine) => new()
    {
        Machine = machine, BlendSeconds = 1.3f,
        ByState = [("LastGear", new(3.7f, .72f, 1.5f, 1.9f, 54, .33f)), ("FarAway", new(4.2f, 1, 4.3f, 1.2f, 48, .2f))],
    };

    /// <summary>A still camera, or one that moves at constant speed after a cut.</summary>
    private static MovingCamera Move(FilmView from, FilmView? to = null, float seconds = 0) =>
        new() { Moves = [new(from, to ?? from, seconds, IsEven: true)], BlendSeconds = to is null ? SkipSeconds : 0 };

    private static MovingCamera Glide(FilmView from, FilmView to) => new() { Moves = [new(from, to, BurnoutHalf)], BlendSeconds = SkipSeconds };

    /// <summary>Creates a camera that is off until a state or a timeline uses it.</summary>
    private static SceneObject CameraOn(string name, SceneObject follows, params ReadOnlySpan<Component> how)
    {
        var camera = new SceneObject(name) { new VirtualCamera { Follow = follows.Transform, Enabled = false } };
        foreach (var part in how) camera.Add(part);
        return camera;
    }

    private static SceneObject CameraAimedAt(string name, SceneObject aim, Vector3 from, Lens lens, params ReadOnlySpan<Component> how)
    {
        var camera = CameraOn(name, aim, [new CameraFollow { FollowOffset = from, TurnsWithTarget = false }, .. how]);
        (camera.Get<VirtualCamera>()!.LookAt, camera.Get<VirtualCamera>()!.Lens) = (aim.Transform, lens);
        return camera;
    }

    /// <summary>The places of the two cars, and the colour that the rails change to.</summary>
    private static SceneObject Cars(string name, Color rails, SceneObject first, SceneObject second) => new(name, active: false) { new RailLights { Color = rails }, first, second };

    private static SceneObject Place(string name, float x, float y, float z, float turn = 0) =>
        new(name) { Transform = { LocalPosition = new(x, y, z), LocalRotation = Rotation.Euler(0, turn, 0) } };
}
