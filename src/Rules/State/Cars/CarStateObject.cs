using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>A car that a player owns.</summary>
public sealed class CarStateObject(string id, string ownerId, int updateNumber, CarState state, Version version)
    : StateObject(id, ownerId, updateNumber, state, version)
{
    public const string TypeName = "car";

    public override string Type => TypeName;

    /// <summary>The number of the token; 0 for a car without one.</summary>
    [JsonProperty] public int SerialNumber { get; set; }

    [JsonProperty] public CarCustomData CustomData { get; set; } = new();

    public CarState State => (CarState)StateRecord;
}

/// <summary>A tokenised car as the marketplace describes it. The back end fills it.</summary>
[Record]
public sealed class CarCustomData
{
    public string? Condition { get; set; }
    public string? Make { get; set; }
    public string? Model { get; set; }
    public string? Year { get; set; }
    public string? Edition { get; set; }
    public string? ReleaseDate { get; set; }
    public string? Tier { get; set; }
    public string? StarRarity { get; set; }
    public string? GearScore { get; set; }
    public string? UpgradeLevelEngine { get; set; }
    public string? UpgradeLevelDrivetrain { get; set; }
    public string? UpgradeLevelWeight { get; set; }
    public string? UpgradeLevelTires { get; set; }
    public string? UpgradeLevelNitrous { get; set; }
}

[Record]
public sealed class CarStatistics
{
    /// <summary>Number of races driven, which makes maintenance more expensive.</summary>
    public int Mileage { get; set; }

    public void IncreaseMileage(int amount) => Mileage += amount;
}
