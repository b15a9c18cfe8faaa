namespace QVX.Race;

/// <summary>The timing of a networked race, in seconds and in ticks of 20 ms. Server and clients must agree on it.</summary>
public static class RaceTiming
{
    public const float AutoLaunchOnlineRaceDelaySec = 20, LaunchDelaySec = 5, BurnoutSec = 10, MoveToStartSec = 5, StartDelaySec = 5, AutoStartSec = .02f;
    public const float ClientOffsetSec = .5f, ProcessInputDelaySec = .02f, ProcessAIInputDelaySec = 1;

    private const int FixedFramesPerSecond = 50;

    /// <summary>From the first player's arrival until the race starts without the others.</summary>
    public static readonly int AutoLaunchOnlineRaceTicks = GetTicks(AutoLaunchOnlineRaceDelaySec);

    /// <summary>From the start of a server until it gives up waiting for its first player.</summary>
    public const int WaitForFirstPlayerTicks = 6000;

    /// <summary>From the launch message to the first phase.</summary>
    public static readonly int LaunchDelayTicks = GetTicks(LaunchDelaySec);

    public static readonly int BurnoutTicks = GetTicks(BurnoutSec);
    public static readonly int MoveToStartTicks = GetTicks(MoveToStartSec);

    /// <summary>The cars hold their revs on the line.</summary>
    public static readonly int StartTicks = GetTicks(StartDelaySec);

    public static readonly int AutoStartTicks = GetTicks(AutoStartSec);

    /// <summary>How far clients run ahead, so that their controls arrive in time.</summary>
    public static readonly int ClientOffsetTicks = GetTicks(ClientOffsetSec);

    /// <summary>How late a player's control takes effect: the tick in which it is given has already been simulated.</summary>
    public static readonly int ProcessInputDelayTicks = GetTicks(ProcessInputDelaySec);

    /// <summary>How late a bot's decision takes effect, so that all clients know of it before.</summary>
    public static readonly int ProcessAIInputDelayTicks = GetTicks(ProcessAIInputDelaySec);

    /// <summary>After the automatic start the server waits this long for the last samples of the start.</summary>
    public const int WaitingTicksForStartingCarsSync = 5;

    /// <summary>A player whose samples stay away for longer has lifted the pedal.</summary>
    public const int MaxWaitingRpmTicks = 20;

    public static int GetTicks(float seconds) => (int)MathF.Round(seconds * FixedFramesPerSecond);
}
