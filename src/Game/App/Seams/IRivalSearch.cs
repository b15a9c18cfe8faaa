using QVX.Cloud.Shared.Aggregate.Events;

namespace QVX;

public enum RemoteStatus
{
    Idle = 0,
    Matching = 1,
    CancelMatching = 2,
    ConnectingToServer = 3,
}

/// <summary>The search for a player somewhere else, which <see cref="IRaceStarter.RunRace"/> begins for a mode that is driven online.</summary>
public interface IRivalSearch
{
    RemoteStatus Status { get; }

    /// <summary>"standard", "stakes" or "solo".</summary>
    event Action<string>? OnStartMatching;

    /// <summary>The search is over, with or without a rival; with its mode and the seconds that it took.</summary>
    event Action<PvpInitializedEvent, string, float>? OnMatchingSuccess;

    /// <returns>Whether nobody is looked for any more.</returns>
    Task<bool> TryCancelMatching();
}

/// <summary>Nobody looks for anybody.</summary>
public sealed class NoRivalSearch : IRivalSearch
{
    public RemoteStatus Status => RemoteStatus.Idle;
    public event Action<string>? OnStartMatching { add { } remove { } }
    public event Action<PvpInitializedEvent, string, float>? OnMatchingSuccess { add { } remove { } }

    public Task<bool> TryCancelMatching() => Task.FromResult(true);
}

public static partial class Services
{
    public static IRivalSearch RivalSearch => GetOrTwin<IRivalSearch, NoRivalSearch>();
}
