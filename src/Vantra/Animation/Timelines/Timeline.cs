namespace Vantra;

/// <summary>A part of a track, in seconds.</summary>
public abstract record TimelineClip(double Start, double End)
{
    public bool Contains(double time) => time >= Start && time < End;
}

/// <summary>What a <see cref="TimelinePlayer"/> does to one object over time. The player binds the object to the track.</summary>
/// <param name="Name">By which code binds an object to the track.</param>
public abstract record TimelineTrack(string Name)
{
    /// <summary>The type of object to which the track can be bound.</summary>
    public abstract Type TargetType { get; }
    public abstract IEnumerable<TimelineClip> Clips { get; }

    /// <summary>Applies the track's state at a time.</summary>
    internal abstract void Evaluate(TimelinePlayer player, object target, double time);
}

/// <summary>
/// A directed sequence: tracks that play in parallel. Plain data that players share.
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
