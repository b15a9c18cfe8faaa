namespace QVX.Race;

/// <summary>The timing of a networked race, in seconds and in ticks of 20 ms. Server and clients must agree on it.</summary>
public static class RaceTiming
{
    public const float AutoLaunchOnlineRaceDelaySec = 20, LaunchDelaySec = 5, BurnoutSec = 10, MoveToStartSec = 5, StartDelaySec = 5, AutoStartSec = .02f;
    public const float ClientOffsetSec = .5f, ProcessInputDelaySec = .02f, ProcessAIInputDelaySec = 1;

    private const int FixedFramesPerSecond = 50;

    /// <summary>How long the first player waits for the others before the race starts without them.</summary>
    public static readonly int AutoLaunchOnlineRaceTicks = GetTicks(AutoLaunchOnlineRaceDelaySec);

    /// <summary>How long a new server waits for its first player.</summary>
    public const int WaitForFirstPlayerTicks = 6000;

    /// <summary>From the launch message to the first phase.</summary>
    public static readonly int LaunchDelayTicks = GetTicks(LaunchDelaySec);

    public static readonly int BurnoutTicks = GetTicks(BurnoutSec);
    public static readonly int MoveToStartTicks = GetTicks(MoveToStartSec);

    /// <summary>How long the cars hold their revs on the line.</summary>
    public static readonly int StartTicks = GetTicks(StartDelaySec);

    public static readonly int AutoStartTicks = GetTicks(AutoStartSec);

    /// <summary>How far clients run ahead, so that their controls arrive in time.</summary>
    public static readonly int ClientOffsetTicks = GetTicks(ClientOffsetSec);

    /// <summary>The delay of a player's control. It cannot take effect in its own tick, which has already been simulated.</summary>
    public static readonly int ProcessInputDelayTicks = GetTicks(ProcessInputDelaySec);

    /// <summary>The delay of a bot's control, so that it reaches all clients in time.</summary>
    public static readonly int ProcessAIInputDelayTicks = GetTicks(ProcessAIInputDelaySec);

    /// <summary>How long the server waits for the last start samples after the automatic start.</summary>
    public const int WaitingTicksForStartingCarsSync = 5;

    /// <summary>If a player's samples are missing for longer than this, the pedal counts as released.</summary>
    public const int MaxWaitingRpmTicks = 20;

    public static int GetTicks(float seconds) => (int)MathF.Round(seconds * FixedFramesPerSecond);
}
