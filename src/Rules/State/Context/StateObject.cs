using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>A stored object of a player's game: the player or a car.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public abstract class StateObject(string id, string ownerId, int updateNumber, object state, Version version)
{
    /// <summary>The type's name in files and messages.</summary>
    [JsonProperty] public abstract string Type { get; }

    [JsonProperty] public string Id { get; private set; } = id;

    /// <summary>The player's id.</summary>
    [JsonProperty] public string OwnerId { get; private set; } = ownerId;

    [JsonProperty] public int UpdateNumber { get; private set; } = updateNumber;

    /// <summary>The state. Derived classes provide it with its specific type.</summary>
    [JsonProperty("State")] public object StateRecord { get; private set; } = state;

    [JsonProperty] public Version Version { get; private set; } = version;

    public void IncrementUpdateNumber() => UpdateNumber++;

    /// <exception cref="NotSupportedException">Objects of this type cannot be created.</exception>
    /// <exception cref="ArgumentException">The state has the wrong type.</exception>
    public static T CreateObject<T>(string id, string ownerId, object state) where T : StateObject
    {
        StateObject created = typeof(T) == typeof(CarStateObject) ? new CarStateObject(id, ownerId, 0, Require<CarState>(), VersionExtensions.Empty)
            : typeof(T) == typeof(PlayerStateObject) ? new PlayerStateObject(id, ownerId, 0, Require<PlayerState>(), VersionExtensions.Empty)
            : throw new NotSupportedException($"Impossible to create object {typeof(T)}");
        return (T)created;

        TState Require<TState>() where TState : class => state as TState
            ?? throw new ArgumentException($"Unable to create {typeof(T).Name} with state {state?.GetType().Name}", nameof(state));
    }
}
