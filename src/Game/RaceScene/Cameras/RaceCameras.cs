using System.Numerics;
using QVX.Customizer;
using QVX.Render;
using Vantra;

namespace QVX.Race;

/// <summary>Behind both cars on the line. Before the green it sinks between them; at the green it stands still.</summary>
internal sealed class LineCamera : FilmCamera
{
    // Seconds before the green.
    private const float SinkBegin = 4.4f, SinkEnd = .4f;

    protected override FilmView Compose(float x, float step)
    {
        var left = DragRace.Current is { DragRaceProvider: { RaceIsPrepared: true } race } ? race.TimeToStart : SinkBegin;
        return FilmView.Blend(FilmViews.Line, FilmViews.LineEnd, FilmView.Ease((SinkBegin - left) / (SinkBegin - SinkEnd))).Along(x);
    }

    /// <summary>Whoever skips the film sees the car from outside all the way.</summary>
    protected override FilmView Blend(in FilmView from, in FilmView to, float share, Vector3 subject, float way) =>
        from.From.X > subject.X ? FilmView.BlendRound(from.Along(way), to, share, subject) : base.Blend(from, to, share, subject, way);
}

/// <summary>Rolls to the line with the car, round it from where the burnout was seen.</summary>
internal sealed class RollCamera : FilmCamera
{
    protected override FilmView Compose(float x, float step) => FilmViews.Line.Along(x);

    protected override FilmView Blend(in FilmView from, in FilmView to, float share, Vector3 subject, float way) =>
        FilmView.BlendRound(from.Along(way), to, share, subject);
}

/// <summary>
/// Rolls on behind the line and falls back between the lanes, so far that both cars are seen to brake. A rival who is not far behind
/// passes it.
/// </summary>
internal sealed class RunOutCamera : FilmCamera
{
    private const float FallSeconds = 1.5f, LeastFall = 4.5f, MostFall = 13, FieldOfView = 40;

    private FilmView? _seen;
    private float _begin, _fall;

    protected override void OnBegin(FilmView? seen)
    {
        var race = DragRace.Current?.DragRaceProvider;
        (_seen, _begin) = (seen, race?.PlayerCar?.Root?.Position.X ?? 0);
        var lead = race is { PlayerCar: { } player, OpponentCar: { } rival } ? player.PositionOnTrack - rival.PositionOnTrack : 0;
        _fall = lead > MostFall ? LeastFall : Math.Clamp(lead + 2, LeastFall, MostFall);
    }

    protected override FilmView Compose(float x, float step)
    {
        if (DragRace.Current?.DragRaceProvider.PlayerCar?.Vyro is { } car) Rush(car.Velocity.X);
        var seen = _seen ??= FilmViews.Line.Along(x);
        var share = FilmView.Ease(Seconds / FallSeconds);
        var view = seen.Along(x - _begin - _fall * share);
        return view with
        {
            From = view.From with { Z = Maths.Lerp(view.From.Z, 0, share) },
            Aim = view.Aim with { Z = Maths.Lerp(view.Aim.Z, 0, share) },
            FieldOfView = Maths.Lerp(view.FieldOfView, FieldOfView, share),
        };
    }
}

/// <summary>
/// Looks across the road from beside the nose that is ahead, so that the other one is always seen to be behind it, and the finish line
/// stands upright when it is reached. Both cars are in the picture whole, however far apart, until they come towards it.
/// </summary>
internal sealed class PhotoFinishCamera : FilmCamera
{
    /// <summary>Of the nearer car from the camera.</summary>
    private const float Distance = 7;

    // Half sizes of the picture at one metre from the camera: the lowest, the widest, and what is left free beside the cars.
    private const float Lowest = .38f, Widest = 1.2f, Margin = .09f;

    /// <summary>In which the cars cross the line.</summary>
    [Authored] public required float AcrossSeconds { get; init; }

    protected override FilmView Compose(float x, float step)
    {
        var (nose, tail) = (float.MinValue, float.MaxValue);
        if (Seconds < AcrossSeconds && DragRace.Current?.DragRaceProvider is { } race)
            foreach (var car in (CarBuilder.CarData?[])[race.PlayerCar, race.OpponentCar])
                if (car is { Root: { } root, Geometry.Bounds: var body })
                    (nose, tail) = (MathF.Max(nose, root.Position.X + body.Max.Z), MathF.Min(tail, root.Position.X + body.Min.Z));
        if (nose < tail) return FilmViews.Passing.Along(x);

        var aspect = GraphicsController.ActiveInstance!.MainCamera.Aspect;
        var (ahead, behind) = (MathF.Max(x - nose, 0) / Distance + Margin, (nose - tail) / Distance + Margin);
        var half = MathF.Max(MathF.Min((ahead + behind) / 2, Widest), Lowest * aspect);
        var middle = MathF.Max((ahead - behind) / 2, ahead - half);
        var view = FilmViews.Across.Along(nose);
        return view with { FieldOfView = 2 * Maths.ToDegrees(MathF.Atan(half / aspect)), Center = new(.5f - middle / half / 2, view.Center.Y) };
    }
}

/// <summary>Who waits for the player is never quite still: the camera breathes until the race is on its way.</summary>
internal sealed class BreathingCamera : Component, ICameraExtension
{
    private const float SettleSeconds = 1.5f;

    private static readonly Vector3 Way = new(.03f, .025f, .09f);

    private float _strength;

    [Authored] public required StateMachine Machine { get; init; }

    /// <summary>Of the machine, from 0 to 1 and back.</summary>
    [Authored] public required string ParameterName { get; init; }

    void ICameraExtension.Begin(VirtualCamera camera, CameraState? seen) => _strength = 0;

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Noise) return;
        var waits = DragRace.Current is { DragRaceProvider.RaceIsPrepared: false };
        _strength = Maths.MoveTowards(_strength, waits ? 1 : 0, seconds / SettleSeconds);
        state.Position += Way * (FilmView.Ease(_strength) * Maths.SmoothStep(0, 1, Machine.Get(ParameterName)));
    }
}

/// <summary>Moves aside for the result, which covers the left of the picture.</summary>
internal sealed class PanelCamera : Component, ICameraExtension
{
    private const float Seconds = .9f;

    private float _share;

    [Authored] public required Lens BesidePanel { get; init; }

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Body) return;
        _share = Maths.MoveTowards(_share, DragRace.Current is { ShowsPanel: true } ? 1 : 0, seconds / Seconds);
        state = CameraState.Lerp(state, state with { Lens = BesidePanel }, FilmView.Ease(_share));
    }
}
