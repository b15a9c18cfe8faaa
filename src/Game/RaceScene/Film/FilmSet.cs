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

    /// <summary>In which the picture comes over when the player has not waited for it.</summary>
    private const float SkipSeconds = .8f;

    // Of the cameras, from what they look at after the race.
    public static readonly Vector3 WonFrom = new(9.4f, .1f, 1.3f), LostFrom = new(-8.2f, .1f, 4.4f);

    /// <param name="camera">Sits on its object already.</param>
    public static SceneObject Create(Camera camera)
    {
        var brain = new CameraBrain { BlendSeconds = 0 }; // the film's cameras come over by themselves
        camera.Object.Add(brain);
        var machine = RaceFilm.Create();

        SceneObject player = new("PlayerCarAnchor"), wheel = new("CameraLookAt");
        SceneObject eyes = new("EyeToEye", active: false), strip = new("Strip", active: false);
        SceneObject won = Place("WonAim", 17, .9f, .9f), lost = Place("LostAim", 17, .85f, 1.2f);
        // The race times a car's body, whose front axle stood on the line: the painted finish lies that much nearer.
        var line = Place("Line", -StripTrack.AxleMetres, 0, 0);
        line.Add(won);
        line.Add(lost);
        line.Add(Cars("Won", new(.56f, 1, .05f), Place("Winner", 17, 0, .9f, 68), Place("Loser", 6.5f, 0, 5, 90)));
        line.Add(Cars("Lost", new(.07f, .08f, .1f), Place("Winner", 35, 0, -2.6f, 74), Place("Loser", 16, 0, 1.4f, 90)));

        var cameras = new SceneObject("Cameras")
        {
            Films("Grid", strip, Move(FilmViews.Grid)), // unseen, but what it films is ready to be drawn: the cars, wherever they stand
            Films("Gantry", strip, Move(FilmViews.Gantry)),
            Films("OwnNose", eyes, Move(FilmViews.OwnNose, FilmViews.OwnNose.Along(-.5f), FaceSeconds)),
            Films("RivalsNose", eyes, Move(FilmViews.RivalsNose, FilmViews.RivalsNose.Along(-.5f), FaceSeconds)),
            Films("Between", eyes, Move(FilmViews.Between)),
            Films("RearReady", wheel, Move(FilmViews.Rear)),
            Films("FrontReady", wheel, new MovingCamera { Moves = [new(FilmViews.Front, FilmViews.Front, 1)], BlendSeconds = 1.4f }), // along the car to its nose
            Films("Rear", wheel, Glide(FilmViews.Rear, FilmViews.RearEnd)),
            Films("Front", wheel, Glide(FilmViews.Front, FilmViews.FrontEnd)),
            Films("Face", player, Move(FilmViews.Face, FilmViews.FaceEnd, BurnoutSeconds - BurnoutHalf)),
            Films("Roll", player, new RollCamera { BlendSeconds = RollSeconds }),
            Films("StartLight", player, new LineCamera { BlendSeconds = SkipSeconds }, new BreathingCamera { Machine = machine, ParameterName = "Breath" }),
            Films("Chase", player, Chase(machine), new VirtualCameraFovMultiplier(), new CameraNoise { AmplitudeGain = 0 }),
            Films("Finish", player, new RunOutCamera()),
            Films("SlowMotion", line, new PhotoFinishCamera { AcrossSeconds = 1.5f }),
            LooksAt("Won", won, WonFrom, new(32) { Center = new(.55f, .5f) }, new PanelCamera { BesidePanel = new(30) { Center = new(.7f, .5f) } }),
            LooksAt("Lost", lost, LostFrom, new(34) { Center = new(.7265f, .5f) }),
        };

        // In the intros the picture comes over to the camera of what follows, while their last shot still runs.
        const float faces = 2 * FaceSeconds;
        eyes.Add(Plays(new("OwnNose", 0, FaceSeconds), new("RivalsNose", FaceSeconds, faces), new("Between", faces, IntroSeconds), new(Next, faces, IntroSeconds)));
        strip.Add(Plays(new("Gantry", 0, IntroSeconds), new(Next, 0, IntroSeconds)));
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

        TimelinePlayer Burnout(string half) => Plays(new(half, 0, BurnoutHalf), new("Face", BurnoutHalf, BurnoutSeconds));

        TimelinePlayer Plays(params (string Camera, double Start, double End)[] shots)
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

    /// <summary>Still, or in even motion after a cut.</summary>
    private static MovingCamera Move(FilmView from, FilmView? to = null, float seconds = 0) =>
        new() { Moves = [new(from, to ?? from, seconds, IsEven: true)], BlendSeconds = to is null ? SkipSeconds : 0 };

    private static MovingCamera Glide(FilmView from, FilmView to) => new() { Moves = [new(from, to, BurnoutHalf)], BlendSeconds = SkipSeconds };

    /// <summary>Off until a state or a timeline films with it.</summary>
    private static SceneObject Films(string name, SceneObject follows, params ReadOnlySpan<Component> how)
    {
        var camera = new SceneObject(name) { new VirtualCamera { Follow = follows.Transform, Enabled = false } };
        foreach (var part in how) camera.Add(part);
        return camera;
    }

    private static SceneObject LooksAt(string name, SceneObject aim, Vector3 from, Lens lens, params ReadOnlySpan<Component> how)
    {
        var camera = Films(name, aim, [new CameraFollow { FollowOffset = from, TurnsWithTarget = false }, .. how]);
        (camera.Get<VirtualCamera>()!.LookAt, camera.Get<VirtualCamera>()!.Lens) = (aim.Transform, lens);
        return camera;
    }

    /// <summary>Where the cars stand, and what colour the rails turn to.</summary>
    private static SceneObject Cars(string name, Color rails, SceneObject first, SceneObject second) => new(name, active: false) { new RailLights { Color = rails }, first, second };

    private static SceneObject Place(string name, float x, float y, float z, float turn = 0) =>
        new(name) { Transform = { LocalPosition = new(x, y, z), LocalRotation = Rotation.Euler(0, turn, 0) } };
}
