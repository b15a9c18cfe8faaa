using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Game;

/// <summary>A stored state that needs its configuration and its clock before it can be used.</summary>
public interface IUnit
{
    void Initialize(string objectId, UnitInitializer initializer);
}

public sealed class UnitInitializer(GameBalance gameBalance, GameTimeManager timeManager)
{
    public GameBalance GameBalance { get; } = gameBalance;
    public GameTimeManager TimeManager { get; } = timeManager;

    /// <inheritdoc cref="GameContext.SuppressEvents"/>
    public bool SuppressEvents { get; set; }

    public void InitializeContextUnits(PlayerContextState context)
    {
        foreach (var stored in context.GetObjects()) TryInitializeObject(stored.Id, stored.StateRecord);
    }

    public void TryInitializeObject(string objectId, object? state) => (state as IUnit)?.Initialize(objectId, this);
}
