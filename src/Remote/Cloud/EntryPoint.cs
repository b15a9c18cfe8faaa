using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>The addresses of a cloud's back end, and the key to it. Not a C# record: its text form must not reveal the key.</summary>
[method: JsonConstructor]
public sealed class EntryPoint(
    string? environment, string? userSecret, string? userKey, string? authArn, string? serverArn, string? ykServicesFrontendArn,
    string[]? availableRaceServerRegions, string[]? balanceDefinitions)
{
    /// <summary>The client's version, which is served by functions deployed for it.</summary>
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
