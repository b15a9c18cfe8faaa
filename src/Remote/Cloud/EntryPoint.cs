using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Where a cloud's back end is, and the key to it. No record, since those have a text form.</summary>
[method: JsonConstructor]
public sealed class EntryPoint(
    string? environment, string? userSecret, string? userKey, string? authArn, string? serverArn, string? ykServicesFrontendArn,
    string[]? availableRaceServerRegions, string[]? balanceDefinitions)
{
    /// <summary>The client's own: it is served by functions made for it.</summary>
    [JsonIgnore] public Version Version { get; set; } = new(0, 0, 0);

    public string? Environment { get; } = environment;
    public string? ServerArn { get; } = serverArn;

    /// <summary>Empty for a back end without sign-in.</summary>
    public string? AuthArn { get; } = authArn;

    public string? UserKey { get; } = userKey;
    public string? UserSecret { get; } = userSecret;
    public string? YkServicesFrontendArn { get; } = ykServicesFrontendArn;
    public string[] BalanceDefinitions { get; } = balanceDefinitions ?? [];
    public string[] AvailableRaceServerRegions { get; } = availableRaceServerRegions ?? [];

    [JsonIgnore] public string Region { get; } = Arn.Parse(serverArn).Region;
    [JsonIgnore] public string AccountId { get; } = Arn.Parse(serverArn).AccountId;
}
