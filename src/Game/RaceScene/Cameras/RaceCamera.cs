using System.Numerics;
using QVX.Customizer;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Films the race. The picture waits for the player, never he for it: a first touch of the throttle ends the intro, and from there
/// to the line there is one cut, in the middle of the burnout.
/// </summary>
[RunOrder(FrameStage.LateUpdate, DragRace.Order + 1)]
public sealed class RaceCamera : Component
{
    private const float BurnoutHalf = 5, FaceSeconds = 4.8f, RollSeconds = 5, LaunchSeconds = 1.3f, SkipSeconds = .8f;

    // Seconds before the green in which the camera sinks between the cars.
    private const float SinkBegin = 4.4f, SinkEnd = .4f;

    // The camera brakes behind the line, and the car leaves it.
    private const float FinishSeconds = 1.4f, BrakeSeconds = .55f;

    // Cars that cross the line together do so slowly, seen from above, and then shoot past the lens.
    private const float CloseMetres = 8, CloseSeconds = .2f, AboveSeconds = 1.75f, SlowSeconds = 2.65f, SlowScale = .13f;

    private const float PanelSeconds = .9f, Sway = 6, SwaySeconds = 120;

    private readonly RoadFeel _feel = new();
    private readonly ChaseView _chase = new();
    private readonly bool _isEyeToEye = Chance.Shared.Next() > .5f;
    private Shot _shot;
    private FilmView _from, _last;
    private float _time, _blendSeconds, _panel, _speed, _fromX, _x;
    private bool _isWon;

    private enum Shot { Intro, Ready, Burnout, Roll, Line, Chase, Finish, SlowMotion, Cutscene }

    [Authored] public required Camera Camera { get; init; }

    protected override void LateUpdate()
    {
        if (DragRace.Current is not { IsSetUp: true } race || race.DragRaceProvider.PlayerCar is not { } car || !car.Root.Exists()) return;
        var seconds = GameTime.Scale == 0 ? 0 : GameTime.UnscaledDelta; // a race that waits has a picture that stands
        _time += seconds;
        _feel.Update(car.Vyro!);
        Choose(race, car);

        var view = Compose(race, car, seconds);
        if (_time < _blendSeconds)
        {
            var share = FilmView.Ease(_time / _blendSeconds);
            // On its way to the line the car takes the picture along; at the launch it leaps out of it.
            view = _shot == Shot.Roll ? FilmView.BlendRound(_from.Along(car.Root!.Position.X - _fromX), view, share, car.Root.Position) : FilmView.Blend(_from, view, share);
        }
        (_last, _x) = (view, car.Root!.Position.X);
        Camera.Transform.SetPose(view.From, view.Rotation * Rotation.About(Vector3.UnitZ, _shot == Shot.Chase ? _feel.Roll : 0));
        GarageCameraMover.SetCameraFieldOfView(Camera, view.FieldOfView, view.Center);
        Graphics.Globals.Set("_Speed", _shot == Shot.Chase ? car.Vyro!.Velocity.X : 0);
    }

    protected override void OnDisable()
    {
        if (_shot == Shot.SlowMotion) GameTime.Scale = 1;
        Graphics.Globals.Set("_Speed", 0); // the road of the next scene stands still
    }

    private void Choose(DragRace race, CarBuilder.CarData car)
    {
        var mode = race.DragRaceProvider;
        if (_shot == Shot.SlowMotion) RunSlowMotion();
        if (_shot >= Shot.Finish)
        {
            if (_shot == Shot.Finish && _time > FinishSeconds || _shot == Shot.SlowMotion && _time > SlowSeconds && mode.PlayerFinishedTime > 0) BeginCutscene(race);
            return;
        }
        if (mode.PlayerFinishedTime > 0)
        {
            _speed = car.Vyro!.Velocity.X;
            race.ShowsFinish = true;
            Go(Shot.Finish);
        }
        else if (mode.RaceIsStarted)
        {
            if (_shot != Shot.Chase) Go(Shot.Chase, LaunchSeconds);
            else if (IsClose(mode)) BeginSlowMotion(race);
        }
        else if (mode is { IsBurnout: true, RaceIsBurnouted: false })
        {
            if (mode.RaceIsPrepared && _shot != Shot.Burnout) Go(Shot.Burnout, _shot == Shot.Intro ? SkipSeconds : 0);
            else if (_shot == Shot.Intro && _time > FilmViews.IntroSeconds) Go(Shot.Ready);
        }
        else if (mode.IsBurnout && !mode.RaceIsMovedToStart)
        {
            if (_shot != Shot.Roll) Go(Shot.Roll, RollSeconds);
        }
        else if (_shot != Shot.Line && (mode.RaceIsPrepared || _time > FilmViews.IntroSeconds)) Go(Shot.Line, _time > FilmViews.IntroSeconds ? 0 : SkipSeconds);
    }

    private FilmView Compose(DragRace race, CarBuilder.CarData car, float seconds)
    {
        var x = car.Root!.Position.X;
        var line = race.FinishPosition.X - StripTrack.AxleMetres;
        switch (_shot)
        {
            case Shot.Intro:
                // The cars stand at the start, or at the burnout behind it.
                var end = race.DragRaceProvider.IsBurnout && !_isEyeToEye ? FilmViews.Ready : FilmViews.Line;
                var stand = x + StripTrack.AxleMetres;
                return FilmViews.Intro(_isEyeToEye, _time, end.Along(-StripTrack.AxleMetres)).Along(stand);
            case Shot.Ready:
                return FilmViews.Ready.Along(x);
            case Shot.Burnout:
                return Burnout(car).Along(x);
            case Shot.Roll:
                return FilmViews.Line.Along(x);
            case Shot.Line:
                var left = race.DragRaceProvider.RaceIsPrepared ? race.DragRaceProvider.TimeToStart : SinkBegin;
                return FilmView.Blend(FilmViews.Line, FilmViews.LineEnd, FilmView.Ease((SinkBegin - left) / (SinkBegin - SinkEnd))).Along(x);
            case Shot.Chase:
                return _chase.Update(race.DragRaceProvider, x + car.Geometry!.Bounds.Min.Z, _feel, seconds);
            case Shot.Finish:
                return _from.Along(BrakeSeconds * _speed * (1 - MathF.Exp(-_time / BrakeSeconds)));
            case Shot.SlowMotion:
                var above = FilmViews.Above with { FieldOfView = Maths.Lerp(73, 69, _time / AboveSeconds) };
                return (_time < AboveSeconds ? above : FilmViews.Passing).Along(line);
            default:
                return Cutscene(race, seconds).Along(line);
        }
    }

    private FilmView Burnout(CarBuilder.CarData car)
    {
        var isFront = car.Vyro!.GearType == Vyro.GearType.GEAR_FWD;
        if (isFront) return FilmView.Blend(FilmViews.Front, FilmViews.Face, FilmView.Ease(_time / BurnoutHalf));
        return _time < BurnoutHalf
            ? FilmView.Blend(FilmViews.Ready, FilmViews.RearEnd, FilmView.Ease(_time / BurnoutHalf))
            : FilmView.Blend(FilmViews.Face, FilmViews.FaceEnd, (_time - BurnoutHalf) / FaceSeconds);
    }

    /// <summary>Both cars are about to cross the line side by side.</summary>
    private static bool IsClose(IDragRaceMode mode)
    {
        if (mode.OpponentCar is not { } opponent || mode.OpponentFinishedTime > 0 || mode is not OfflineDragRaceProvider) return false;
        var (own, other) = (mode.PlayerCar!.PositionOnTrack, opponent.PositionOnTrack);
        return MathF.Abs(own - other) < CloseMetres && mode.Distance - MathF.Max(own, other) < CloseSeconds * mode.PlayerCar.Vyro!.Velocity.X;
    }

    private void BeginSlowMotion(DragRace race)
    {
        race.ShowsFinish = true;
        Go(Shot.SlowMotion);
        HUDScreen.Close().Forget();
    }

    private void RunSlowMotion()
    {
        if (GameTime.Scale == 0) return;
        var share = _time / SlowSeconds;
        GameTime.Scale = share < .045f ? Maths.Lerp(1, SlowScale, share / .045f) : Maths.Lerp(SlowScale, 1, (share - .66f) / .34f);
    }

    /// <summary>The cars stand behind the line as who has won or lost.</summary>
    private void BeginCutscene(DragRace race)
    {
        GameTime.Scale = GameTime.Scale == 0 ? 0 : 1;
        var mode = race.DragRaceProvider;
        _isWon = race.IsWin ?? (!mode.PlayerCar!.Vyro!.CommonCar.IsFalseStart && (mode.OpponentFinishedTime <= 0 || mode.PlayerFinishedTime < mode.OpponentFinishedTime));
        var line = race.FinishPosition.X - StripTrack.AxleMetres;
        Park(mode.PlayerCar!, line + (_isWon ? 17 : 16), _isWon ? .9f : 1.4f, _isWon ? 68 : 90);
        // Who is still on his way passes by.
        if (mode.OpponentCar is { } rival && mode.OpponentFinishedTime > 0) Park(rival, line + (_isWon ? 6.5f : 35), _isWon ? 5 : -2.6f, _isWon ? 90 : 74);
        race.ShowsFinish = false;
        Go(Shot.Cutscene);
    }

    private static void Park(CarBuilder.CarData car, float x, float z, float yaw)
    {
        var shown = car.Interpolation!;
        shown.Enabled = false;
        shown.Transform.SetPose(new(x, shown.Transform.Position.Y, z), Rotation.Euler(0, yaw, 0));
        car.Vyro!.FakeVelocity = Vector3.Zero;
    }

    private FilmView Cutscene(DragRace race, float seconds)
    {
        if (race.ShowsPanel) _panel += seconds;
        var view = _isWon ? FilmView.Blend(FilmViews.Won, FilmViews.WonBesidePanel, FilmView.Ease(_panel / PanelSeconds)) : FilmViews.Lost;
        var way = Vector3.Transform(view.From - view.Aim, Rotation.About(Vector3.UnitY, Sway * MathF.Sin(_time * MathF.Tau / SwaySeconds)));
        return view with { From = view.Aim + way };
    }

    private void Go(Shot shot, float blendSeconds = 0) => (_shot, _from, _fromX, _time, _blendSeconds) = (shot, _last, _x, 0, blendSeconds);
}
