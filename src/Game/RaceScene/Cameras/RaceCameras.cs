using System.Numerics;
using QVX.Customizer;
using QVX.Render;
using Vantra;

namespace QVX.Race;

/// <summary>Stands behind both cars on the start line. It sinks between them before the green light, and is still when that comes.</summary>
internal sealed class LineCamera : FilmCamera
{
    // Seconds before the green.
    private const float SinkBegin = 4.4f, SinkEnd = .4f;

    protected override FilmView Compose(float x, float step)
    {
        var left = DragRace.Current is { DragRaceProvider: { RaceIsPrepared: true } race } ? race.TimeToStart : SinkBegin;
        return FilmView.Blend(FilmViews.Line, FilmViews.LineEnd, FilmView.Ease((SinkBegin - left) / (SinkBegin - SinkEnd))).Translate(x);
    }

    /// <summary>When the player skips the film, the camera moves round the outside of the car.</summary>
    protected override FilmView Blend(in FilmView from, in FilmView to, float share, Vector3 subject, float travelled) =>
        from.From.X > subject.X ? FilmView.BlendRound(from.Translate(travelled), to, share, subject) : base.Blend(from, to, share, subject, travelled);
}

/// <summary>Rolls to the line with the car, and moves round it from the view of the burnout.</summary>
internal sealed class RollCamera : FilmCamera
{
    protected override FilmView Compose(float x, float step) => FilmViews.Line.Translate(x);

    protected override FilmView Blend(in FilmView from, in FilmView to, float share, Vector3 subject, float travelled) =>
        FilmView.BlendRound(from.Translate(travelled), to, share, subject);
}

/// <summary>
/// Follows the player beyond the finish and falls back between the lanes, far enough to show both cars braking. A rival who is close
/// behind passes it.
/// </summary>
internal sealed class RunOutCamera : FilmCamera
{
    private const float FallSeconds = 1.5f, MinFall = 4.5f, MaxFall = 13, FieldOfView = 40;

    private FilmView? _before;
    private float _startX, _fall;

    protected override void OnBegin(FilmView? before)
    {
        var race = DragRace.Current?.DragRaceProvider;
        (_before, _startX) = (before, race?.PlayerCar?.Root?.Position.X ?? 0);
        var lead = race is { PlayerCar: { } player, OpponentCar: { } rival } ? player.PositionOnTrack - rival.PositionOnTrack : 0;
        _fall = lead > MaxFall ? MinFall : Math.Clamp(lead + 2, MinFall, MaxFall);
    }

    protected override FilmView Compose(float x, float step)
    {
        if (DragRace.Current?.DragRaceProvider.PlayerCar?.Vyro is { } car) SetRoadsideSpeed(car.Velocity.X);
        var before = _before ??= FilmViews.Line.Translate(x);
        var share = FilmView.Ease(Seconds / FallSeconds);
        var view = before.Translate(x - _startX - _fall * share);
        return view with
        {
            From = view.From with { Z = Maths.Lerp(view.From.Z, 0, share) },
            Aim = view.Aim with { Z = Maths.Lerp(view.Aim.Z, 0, share) },
            FieldOfView = Maths.Lerp(view.FieldOfView, FieldOfView, share),
        };
    }
}

/// <summary>
/// Looks across the road from beside the leading nose, so that the other car always appears behind it, and the finish line is vertical
/// when it is reached. Both cars are completely in the picture, however far apart, until they drive towards the camera.
/// </summary>
internal sealed class PhotoFinishCamera : FilmCamera
{
    /// <summary>Metres from the camera to the nearer car.</summary>
    private const float Distance = 7;

    // Half sizes of the picture at one metre from the camera: the smallest height, the largest width, and the margin beside the cars.
    private const float MinHeight = .38f, MaxWidth = 1.2f, Margin = .09f;

    /// <summary>Duration of the view across the line; then the cars pass the camera.</summary>
    [Authored] public required float AcrossSeconds { get; init; }

    protected override FilmView Compose(float x, float step)
    {
        var (nose, tail) = (float.MinValue, float.MaxValue);
        if (Seconds < AcrossSeconds && DragRace.Current?.DragRaceProvider is { } race)
            foreach (var car in (CarBuilder.CarData?[])[race.PlayerCar, race.OpponentCar])
                if (car is { Root: { } root, Geometry.Bounds: var body })
                    (nose, tail) = (MathF.Max(nose, root.Position.X + body.Max.Z), MathF.Min(tail, root.Position.X + body.Min.Z));
        if (nose < tail) return FilmViews.Passing.Translate(x);

        var aspect = GraphicsController.ActiveInstance!.MainCamera.Aspect;
        var (ahead, behind) = (MathF.Max(x - nose, 0) / Distance + Margin, (nose - tail) / Distance + Margin);
        var half = MathF.Max(MathF.Min((ahead + behind) / 2, MaxWidth), MinHeight * aspect);
        var middle = MathF.Max((ahead - behind) / 2, ahead - half);
        var view = FilmViews.Across.Translate(nose);
        return view with { FieldOfView = 2 * Maths.ToDegrees(MathF.Atan(half / aspect)), Center = new(.5f - middle / half / 2, view.Center.Y) };
    }
}

/// <summary>Sways gently for as long as the race waits for the player.</summary>
internal sealed class BreathingCamera : Component, ICameraExtension
{
    private const float SettleSeconds = 1.5f;

    private static readonly Vector3 Sway = new(.03f, .025f, .09f);

    private float _strength;

    [Authored] public required StateMachine Machine { get; init; }

    /// <summary>Parameter of the machine that runs from 0 to 1 and back.</summary>
    [Authored] public required string ParameterName { get; init; }

    void ICameraExtension.Begin(VirtualCamera camera, CameraState? seen) => _strength = 0;

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Noise) return;
        var waits = DragRace.Current is { DragRaceProvider.RaceIsPrepared: false };
        _strength = Maths.MoveTowards(_strength, waits ? 1 : 0, seconds / SettleSeconds);
        state.Position += Sway * (FilmView.Ease(_strength) * Maths.SmoothStep(0, 1, Machine.Get(ParameterName)));
    }
}

/// <summary>Shifts the view aside for the result panel, which covers the left of the picture.</summary>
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
