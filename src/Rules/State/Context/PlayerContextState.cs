using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>A player with everything that the player owns.</summary>
[Record]
public sealed class PlayerContextState
{
    public PlayerContextState() { }

    public PlayerContextState(PlayerStateObject player, List<CarStateObject> cars, DateTime revealTime) =>
        (Player, Cars, RevealTime) = (player, cars, revealTime);

    public PlayerStateObject Player { get; set; } = null!;
    public DateTime RevealTime { get; set; }
    public OrvaneAccount OrvaneAccount { get; set; } = OrvaneAccount.Empty;

    /// <summary>Includes cars that still have to be loaded.</summary>
    public List<string> CarsIds { get; set; } = [];

    public List<CarStateObject> Cars { get; set; } = [];

    /// <summary>The region in which the player's races run; null until the player has selected one.</summary>
    public string? SelectedRaceServerRegion { get; set; }

    /// <summary>Returns the cars, followed by the player.</summary>
    public List<StateObject> GetObjects() => Player is null ? [.. Cars] : [.. Cars, Player];

    public StateObject? GetObjectById(string? id) => GetObjects().Find(stored => stored.Id == id);

    public CarStateObject? FindCarObjectById(string? carId) => Cars.Find(car => car.Id == carId);
}
