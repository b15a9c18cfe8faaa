using System.Numerics;
using QVX.Customizer;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Shows the race: beside the smoking tyres, behind the cars down the strip, across the line when it gets close there, and
/// the player's car at the end.
/// </summary>
[RunOrder(FrameStage.LateUpdate, DragRace.Order + 1)]
public sealed class RaceCamera : Component
{
    // The view down the strip, in metres and degrees.
    private const float Height = 2, BehindTail = 6.4f, FieldOfView = 52;

    /// <summary>Room for the dial: the horizon is lifted in the picture, the camera looks straight ahead.</summary>
    private static readonly Vector2 LiftedHorizon = new(.5f, 1 - 304 / 1080f);

    // A finish that may go either way is seen from the wall, slowly.
    private const float CloseMetres = 8, FinishMetres = 11, SlowScale = .22f, SlowSeconds = 2.6f;

    /// <summary>Seconds after which nobody wants to see the road any more, though the rival is still to come.</summary>
    private const float LongestRollOut = 1.4f;

    /// <summary>From the car to the camera: 32° from the nose, 3° up, 10.6 m off.</summary>
    private static readonly Vector3 ResultWay = new(8.98f, .55f, 5.61f);

    private const float ResultSway = 6, ResultSwaySeconds = 120;

    // Ten seconds of smoke are long for a camera that stands still.
    private const float BurnoutSway = 14, BurnoutSwaySeconds = 26;

    /// <summary>Where the car stands in the picture while the result covers the left.</summary>
    private static readonly Vector2 BesidePanel = new(1395 / 1920f, .5f);

    private readonly RoadFeel _feel = new();
    private Phase _phase = Phase.Arriving;
    private RaceShot _from;
    private float _sincePhase, _sinceFinish, _blendSeconds;

    private enum Phase
    {
        Arriving,
        Burnout,
        Strip,
        CloseFinish,
        Result,
    }

    [Authored] public required Camera Camera { get; init; }

    protected override void LateUpdate()
    {
        if (DragRace.Current is not { IsSetUp: true } race || race.DragRaceProvider.PlayerCar is not { } car || !car.Root.Exists()) return;
        _sincePhase += GameTime.UnscaledDelta;
        _feel.Update(car.Vyro!);
        ChoosePhase(race, car);

        var shot = Shot(race, car);
        var share = _sincePhase < _blendSeconds ? Maths.SmoothStep(0, 1, _sincePhase / _blendSeconds) : 1;
        if (share < 1) shot = RaceShot.Blend(_from, shot, share);
        Show(shot, car);
        Graphics.Globals.Set("_Speed", _phase == Phase.CloseFinish ? 0 : car.Vyro!.Velocity.X);
    }

    protected override void OnDisable() => GameTime.Scale = 1;

    private void ChoosePhase(DragRace race, CarBuilder.CarData car)
    {
        var mode = race.DragRaceProvider;
        if (mode.PlayerFinishedTime > 0) _sinceFinish += GameTime.UnscaledDelta;
        if (_phase == Phase.CloseFinish && (_sincePhase > SlowSeconds || race.IsWin is not null))
        {
            GameTime.Scale = 1;
            Cut(Phase.Strip);
        }
        if (race.IsWin is not null || _sinceFinish > LongestRollOut)
        {
            if (_phase is not (Phase.Result or Phase.CloseFinish)) Cut(Phase.Result);
        }
        else if (mode.IsBurnout && !mode.RaceIsBurnouted)
        {
            if (_phase != Phase.Burnout) Cut(Phase.Burnout);
        }
        else if (_phase == Phase.Burnout) Cut(Phase.Strip);
        else if (_phase == Phase.Arriving) Glide(Phase.Strip, 1.4f, car);
        else if (_phase == Phase.Strip && IsClose(race)) BeginCloseFinish();
    }

    /// <summary>Both cars are about to cross the line side by side.</summary>
    private static bool IsClose(DragRace race)
    {
        var mode = race.DragRaceProvider;
        if (mode.OpponentCar is not { } opponent || mode.PlayerFinishedTime > 0 || mode.OpponentFinishedTime > 0) return false;
        var (own, other) = (mode.PlayerCar!.PositionOnTrack, opponent.PositionOnTrack);
        return MathF.Abs(own - other) < CloseMetres && mode.Distance - MathF.Max(own, other) < FinishMetres;
    }

    private void BeginCloseFinish()
    {
        Cut(Phase.CloseFinish);
        GameTime.Scale = SlowScale;
        HUDScreen.Close().Forget();
    }

    private RaceShot Shot(DragRace race, CarBuilder.CarData car)
    {
        var tail = car.Geometry!.Bounds.Min.Z;
        var lane = car.Root!.Position.Z;
        switch (_phase)
        {
            case Phase.Arriving:
                return new(new(tail - BehindTail - 5, Height + 1.2f, 0), Rotation.Look(Vector3.UnitX), FieldOfView, LiftedHorizon);
            case Phase.Burnout:
                // From ahead: the smoke goes the other way.
                var smoking = new Vector3(.2f, .62f, lane - .55f);
                return RaceShot.At(smoking + Swayed(new(6.7f, .33f, 3.45f), BurnoutSway, BurnoutSwaySeconds), smoking, 36, new(.5f, .64f));
            case Phase.CloseFinish:
                // Follows the noses up to the line and lets them go; from high enough to see one behind the other.
                var line = race.FinishPosition.X - StripTrack.AxleMetres - car.Root.Position.X;
                var nose = MathF.Min(car.Geometry.Bounds.Max.Z + 1, line + 1.5f);
                return RaceShot.At(new(line + 5.4f, 2.6f, StripPlan.Wall - 1.7f), new(nose, .55f, 0), 44, new(.5f, .5f));
            case Phase.Result:
                var aim = new Vector3(0, .62f, lane);
                return RaceShot.At(aim + Swayed(ResultWay, ResultSway, ResultSwaySeconds), aim, 27, BesidePanel);
            default:
                return new(new(tail - BehindTail - _feel.Back, Height + _feel.Up, 0),
                    Rotation.Look(Vector3.UnitX) * Rotation.About(Vector3.UnitZ, _feel.Roll), FieldOfView + _feel.Widening, LiftedHorizon);
        }
    }

    /// <summary>The way from a car to a camera that moves round it, there and back.</summary>
    private Vector3 Swayed(Vector3 way, float degrees, float seconds) =>
        Vector3.Transform(way, Rotation.About(Vector3.UnitY, degrees * MathF.Sin(_sincePhase * MathF.Tau / seconds)));

    private void Glide(Phase phase, float seconds, CarBuilder.CarData car)
    {
        _from = Shot(DragRace.Current!, car);
        (_phase, _sincePhase, _blendSeconds) = (phase, 0, seconds);
    }

    private void Cut(Phase phase) => (_phase, _sincePhase, _blendSeconds) = (phase, 0, 0);

    private void Show(in RaceShot shot, CarBuilder.CarData car)
    {
        Camera.Transform.SetPose(shot.Offset + car.Root!.Position.X * Vector3.UnitX, shot.Rotation);
        GarageCameraMover.SetCameraFieldOfView(Camera, shot.FieldOfView, shot.Center);
    }
}
