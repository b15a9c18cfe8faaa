namespace QVX.Cloud.Shared.Data;

/// <summary>Keeps one player's state on the device.</summary>
public interface IStateStorage
{
    Task<StateSnapshot?> GetState();
    Task<Version?> GetStateVersion();
    Task Save(StateSnapshot state);
    Task ResetState();
}
