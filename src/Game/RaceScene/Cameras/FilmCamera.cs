using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Base of the cameras that compute their view for each moment: along the strip relative to what they follow, across it relative to
/// the middle of the road.
/// </summary>
internal abstract class FilmCamera : Component, ICameraExtension
{
    private static readonly PropertyId SpeedId = "_Speed";

    private CameraState? _before;
    private Vector3 _startPosition;

    /// <summary>Duration of the blend from the view before.</summary>
    [Authored] public float BlendSeconds { get; init; }

    /// <summary>Real time since this camera took over; slow motion does not slow it.</summary>
    protected float Seconds { get; private set; }

    void ICameraExtension.Begin(VirtualCamera camera, CameraState? before)
    {
        (_before, _startPosition, Seconds) = (before, camera.Follow!.Position, 0);
        OnBegin(before is { } state ? FilmView.Of(state, _startPosition) : null);
    }

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Body || !camera.Follow.Exists()) return;
        var step = GameTime.Scale == 0 ? 0 : GameTime.UnscaledDelta; // nothing moves while the race is paused
        Seconds += step;
        var subject = camera.Follow.Position;
        var view = Compose(subject.X, step);
        if (_before is { } before && Seconds < BlendSeconds)
            view = Blend(FilmView.Of(before, _startPosition), view, FilmView.Ease(Seconds / BlendSeconds), subject, subject.X - _startPosition.X);
        state = new(view.From, view.Rotation, new(view.FieldOfView) { Center = view.Center });
    }

    /// <param name="x">Position along the strip of what the camera follows.</param>
    protected abstract FilmView Compose(float x, float step);

    protected virtual void OnBegin(FilmView? before) { }

    /// <summary>Sets how fast the roadside rushes by, until another camera sets it or this one is switched off.</summary>
    /// <param name="speed">Metres a second.</param>
    protected void SetRoadsideSpeed(float speed)
    {
        GameLoop.Current.Part<SpeedSource>().Camera = this;
        Graphics.Globals.Set(SpeedId, speed);
    }

    protected override void LateUpdate()
    {
        if (Get<VirtualCamera>() is { Enabled: false }) ResetSpeed();
    }

    protected override void OnDisable() => ResetSpeed(); // the road of the next scene must not be blurred

    private void ResetSpeed()
    {
        var source = GameLoop.Current.Part<SpeedSource>();
        if (source.Camera != this) return;
        source.Camera = null;
        Graphics.Globals.Set(SpeedId, 0);
    }

    /// <param name="travelled">How far the followed object has come since this camera took over.</param>
    protected virtual FilmView Blend(in FilmView from, in FilmView to, float share, Vector3 subject, float travelled) => FilmView.Blend(from, to, share);

    private sealed class SpeedSource
    {
        public FilmCamera? Camera { get; set; }
    }
}

/// <summary>One part of a camera's path.</summary>
/// <param name="IsEven">Moves at constant speed; otherwise it eases in and out.</param>
internal readonly record struct FilmMove(FilmView From, FilmView To, float Seconds, bool IsEven = false)
{
    public FilmView At(float seconds)
    {
        var share = Seconds <= 0 ? 1 : Math.Clamp(seconds / Seconds, 0, 1);
        return FilmView.Blend(From, To, IsEven ? share : FilmView.Ease(share));
    }
}

/// <summary>Plays its moves one after the other, with a cut between them, and stays at the end of the last one.</summary>
internal sealed class MovingCamera : FilmCamera
{
    [Authored] public required FilmMove[] Moves { get; init; }

    protected override FilmView Compose(float x, float step)
    {
        var left = Seconds;
        var move = 0;
        for (; move < Moves.Length - 1 && left >= Moves[move].Seconds; move++) left -= Moves[move].Seconds;
        return Moves[move].At(left).Translate(x);
    }
}
