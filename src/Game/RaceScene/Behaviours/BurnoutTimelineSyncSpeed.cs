using Vantra;

namespace QVX.Race;

/// <summary>Adjusts the speed of a burnout's timeline, so that it ends with the burnout whatever its length.</summary>
public sealed class BurnoutTimelineSyncSpeed : Component
{
    /// <summary>A little less than the burnout, so that its last frame is still seen.</summary>
    private const float Seconds = 9.8f;

    protected override void OnEnable()
    {
        var player = Get<TimelinePlayer>()!;
        player.Speed = (float)player.Duration / Seconds;
    }
}
