namespace Vantra;

/// <summary>A stretch of a track, in seconds.</summary>
public abstract record TimelineClip(double Start, double End)
{
    public bool Holds(double time) => time >= Start && time < End;
}

/// <summary>What a <see cref="TimelinePlayer"/> does to one object over time. The object is bound to it by the player.</summary>
/// <param name="Name">Names the track for code that binds it.</param>
public abstract record TimelineTrack(string Name)
{
    /// <summary>What it must be bound to.</summary>
    public abstract Type TargetType { get; }
    public abstract IEnumerable<TimelineClip> Clips { get; }

    /// <summary>Shows a moment.</summary>
    internal abstract void Evaluate(TimelinePlayer player, object target, double time);
}

/// <summary>
/// A scene that was directed: tracks side by side. Plain data that players share.
/// <code>new Timeline(new AnimationTrack("car", new AnimationShot(0, 2, driveIn)), new CameraTrack("brain", new CameraShot(0, 2, "front")))</code>
/// </summary>
public sealed class Timeline
{
    public Timeline(params TimelineTrack[] tracks)
    {
        Tracks = tracks;
        foreach (var track in tracks)
            foreach (var clip in track.Clips) Duration = Math.Max(Duration, clip.End);
    }

    public IReadOnlyList<TimelineTrack> Tracks { get; }
    public double Duration { get; }
}
