using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Remote.Calls.Stakes;

/// <summary>The state of the betting.</summary>
[Record]
public sealed record StakesStatusCallResult
{
    public MatchStakesPod? Stakes;
    public bool Error;
    public string? ErrorMessage;

    public StakesStatusCallResult() { }
    public StakesStatusCallResult(MatchStakesPod stakes) => Stakes = stakes;

    public static StakesStatusCallResult Fail(string message) => new() { Error = true, ErrorMessage = message };
}

[Record]
public sealed record StakesWaitStakeResult
{
    public bool Error;
    public string? ErrorMessage;

    public static StakesWaitStakeResult Fail(string message) => new() { Error = true, ErrorMessage = message };
}

/// <summary>The state of the betting after a stake.</summary>
[Record]
public sealed record TryMakeStakeCallResult
{
    public MatchStakesPod? Stakes;
    public bool Error;
    public string? ErrorMessage;

    public TryMakeStakeCallResult() { }
    public TryMakeStakeCallResult(MatchStakesPod stakes) => Stakes = stakes;

    public static TryMakeStakeCallResult Fail(string message) => new() { Error = true, ErrorMessage = message };
}
