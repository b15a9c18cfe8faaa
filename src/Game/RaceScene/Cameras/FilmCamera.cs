using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>
/// A camera with a view for every moment. Along the strip it counts from what it follows, across it from the road's middle.
/// </summary>
internal abstract class FilmCamera : Component, ICameraExtension
{
    private static readonly PropertyId SpeedId = "_Speed";

    private CameraState? _seen;
    private Vector3 _begin;

    /// <summary>In which the picture comes over from what was seen before.</summary>
    [Authored] public float BlendSeconds { get; init; }

    /// <summary>Since the picture came to it, by the clock: slow motion does not slow the film.</summary>
    protected float Seconds { get; private set; }

    void ICameraExtension.Begin(VirtualCamera camera, CameraState? seen)
    {
        (_seen, _begin, Seconds) = (seen, camera.Follow!.Position, 0);
        OnBegin(seen is { } state ? FilmView.Of(state, _begin) : null);
    }

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Body || !camera.Follow.Exists()) return;
        var step = GameTime.Scale == 0 ? 0 : GameTime.UnscaledDelta; // a race that waits has a picture that stands
        Seconds += step;
        var subject = camera.Follow.Position;
        var view = Compose(subject.X, step);
        if (_seen is { } seen && Seconds < BlendSeconds)
            view = Blend(FilmView.Of(seen, _begin), view, FilmView.Ease(Seconds / BlendSeconds), subject, subject.X - _begin.X);
        state = new(view.From, view.Rotation, new(view.FieldOfView) { Center = view.Center });
    }

    /// <param name="x">Of what it follows.</param>
    protected abstract FilmView Compose(float x, float step);

    protected virtual void OnBegin(FilmView? seen) { }

    /// <summary>What stands beside the road rushes by, until another camera says how fast or this one has nothing to show.</summary>
    /// <param name="speed">Metres a second.</param>
    protected void Rush(float speed)
    {
        GameLoop.Current.Part<Rushing>().Camera = this;
        Graphics.Globals.Set(SpeedId, speed);
    }

    protected override void LateUpdate()
    {
        if (Get<VirtualCamera>() is { Enabled: false }) Rest();
    }

    protected override void OnDisable() => Rest(); // the road of the next scene stands still

    private void Rest()
    {
        var rushing = GameLoop.Current.Part<Rushing>();
        if (rushing.Camera != this) return;
        rushing.Camera = null;
        Graphics.Globals.Set(SpeedId, 0);
    }

    /// <param name="way">How far what it follows has come since the picture came here.</param>
    protected virtual FilmView Blend(in FilmView from, in FilmView to, float share, Vector3 subject, float way) => FilmView.Blend(from, to, share);

    private sealed class Rushing
    {
        public FilmCamera? Camera { get; set; }
    }
}

/// <summary>A stretch of a camera's way.</summary>
/// <param name="IsEven">Else it begins and ends at rest.</param>
internal readonly record struct FilmMove(FilmView From, FilmView To, float Seconds, bool IsEven = false)
{
    public FilmView At(float seconds)
    {
        var share = Seconds <= 0 ? 1 : Math.Clamp(seconds / Seconds, 0, 1);
        return FilmView.Blend(From, To, IsEven ? share : FilmView.Ease(share));
    }
}

/// <summary>Goes its way, with a cut between the stretches. At the end of the last one it stays.</summary>
internal sealed class MovingCamera : FilmCamera
{
    [Authored] public required FilmMove[] Moves { get; init; }

    protected override FilmView Compose(float x, float step)
    {
        var left = Seconds;
        var move = 0;
        for (; move < Moves.Length - 1 && left >= Moves[move].Seconds; move++) left -= Moves[move].Seconds;
        return Moves[move].At(left).Along(x);
    }
}
