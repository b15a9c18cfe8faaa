namespace QVX.Net;

/// <summary>The external dependencies of a race transport.</summary>
public sealed record NetEnvironment
{
    public static NetEnvironment Default { get; } = new();

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Returns the game's time: that of the back end if the player has one, otherwise that of the device.</summary>
    public Func<DateTime>? GetTime { get; init; }

    public Func<IPeerHost> CreateHost { get; init; } = () => new LiteNetHost();
}
