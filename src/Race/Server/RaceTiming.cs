namespace QVX.Race;

/// <summary>The timing of a networked race in ticks of 20 ms. Server and clients must agree on it.</summary>
public static class RaceTiming
{
    /// <summary>From the first player's arrival until the race starts without the others.</summary>
    public const int AutoLaunchOnlineRaceTicks = 1000;

    /// <summary>From the start of a server until it gives up waiting for its first player.</summary>
    public const int WaitForFirstPlayerTicks = 6000;

    /// <summary>From the launch message to the first phase.</summary>
    public const int LaunchDelayTicks = 250;

    public const int BurnoutTicks = 500;
    public const int MoveToStartTicks = 250;

    /// <summary>The cars hold their revs on the line.</summary>
    public const int StartTicks = 250;

    public const int AutoStartTicks = 1;

    /// <summary>How far clients run ahead, so that their controls arrive in time.</summary>
    public const int ClientOffsetTicks = 25;

    /// <summary>How late a player's control takes effect: the tick in which it is given has already been simulated.</summary>
    public const int ProcessInputDelayTicks = 1;

    /// <summary>How late a bot's decision takes effect, so that all clients know of it before.</summary>
    public const int ProcessAIInputDelayTicks = 50;

    /// <summary>After the automatic start the server waits this long for the last samples of the start.</summary>
    public const int WaitingTicksForStartingCarsSync = 5;

    /// <summary>A player whose samples stay away for longer has lifted the pedal.</summary>
    public const int MaxWaitingRpmTicks = 20;
}
