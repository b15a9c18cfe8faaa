using Vantra;

namespace QVX.Race;

/// <summary>Stands beside the timeline of a burnout, and lets it end with the burnout, however long it was made.</summary>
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
