namespace QVX.Net;

/// <summary>What a race transport takes from its surroundings.</summary>
public sealed record NetEnvironment
{
    public static NetEnvironment Default { get; } = new();

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>The game's time: the back end's where the player has one, else the device's.</summary>
    public Func<DateTime>? GetTime { get; init; }

    public Func<IPeerHost> CreateHost { get; init; } = () => new LiteNetHost();
}
