namespace Vantra;

/// <summary>Plays a clip on the bound object.</summary>
/// <param name="Speed">1 plays it as it was made.</param>
public sealed record AnimationShot(double Start, double End, AnimationClip Clip, float Speed = 1) : TimelineClip(Start, End);

/// <summary>Moves a <see cref="SceneObject"/>. Where shots overlap, one fades into the next; between them the last pose stays.</summary>
public sealed record AnimationTrack(string Name, params AnimationShot[] Shots) : TimelineTrack(Name)
{
    public override Type TargetType => typeof(SceneObject);
    public override IEnumerable<TimelineClip> Clips => Shots;

    internal override void Evaluate(TimelinePlayer player, object target, double time)
    {
        var mixer = player.MixerOf(this, (SceneObject)target, Shots);
        var left = 1f;
        // From the newest to the oldest: each one takes its share of what is left.
        for (var i = Shots.Length - 1; i >= 0; i--)
        {
            var shot = Shots[i];
            var weight = time < shot.Start ? 0 : left * ShareOf(i, time);
            left -= weight;
            mixer.SetWeight(i, weight);
            if (weight > 0) mixer.Advance(i, MathF.Min((float)(Math.Min(time, shot.End) - shot.Start) * shot.Speed, shot.Clip.Length));
        }
    }

    /// <summary>Returns the weight of a shot, which rises while the previous shot is still running.</summary>
    private float ShareOf(int index, double time)
    {
        var overlap = index == 0 ? 0 : Shots[index - 1].End - Shots[index].Start;
        return overlap <= 0 ? 1 : (float)Math.Clamp((time - Shots[index].Start) / overlap, 0, 1);
    }
}

public sealed record ActiveShot(double Start, double End) : TimelineClip(Start, End);

/// <summary>Activates a <see cref="SceneObject"/> during its shots, and deactivates it between them.</summary>
public sealed record ActiveTrack(string Name, params ActiveShot[] Shots) : TimelineTrack(Name)
{
    public override Type TargetType => typeof(SceneObject);
    public override IEnumerable<TimelineClip> Clips => Shots;

    internal override void Evaluate(TimelinePlayer player, object target, double time)
    {
        var isOn = false;
        foreach (var shot in Shots) isOn |= shot.Contains(time);
        ((SceneObject)target).SetActive(isOn);
    }
}

/// <param name="Camera">Name of the player's reference to the <see cref="VirtualCamera"/>.</param>
public sealed record CameraShot(double Start, double End, string Camera) : TimelineClip(Start, End);

/// <summary>Chooses the virtual camera of a <see cref="CameraBrain"/>. Where shots overlap, the picture blends from one to the next.</summary>
public sealed record CameraTrack(string Name, params CameraShot[] Shots) : TimelineTrack(Name)
{
    public override Type TargetType => typeof(CameraBrain);
    public override IEnumerable<TimelineClip> Clips => Shots;

    internal override void Evaluate(TimelinePlayer player, object target, double time)
    {
        CameraShot? earlier = null, newest = null;
        foreach (var shot in Shots)
            if (time >= shot.Start && time <= shot.End) (earlier, newest) = (newest ?? shot, shot);
        if (newest is null || player.GetReference<VirtualCamera>(newest.Camera) is not { } to) return;
        var from = player.GetReference<VirtualCamera>(earlier!.Camera) ?? to;
        var overlap = earlier.End - newest.Start;
        ((CameraBrain)target).SetTimelineShot(from, to, overlap <= 0 ? 1 : Maths.SmoothStep(0, 1, (float)((time - newest.Start) / overlap)));
    }
}
