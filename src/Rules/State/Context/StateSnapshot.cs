using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>Everything that is stored of a player.</summary>
[Record]
public sealed class StateSnapshot(PlayerContextState playerContext, LocalState localState, OrvanePlayerState orvanePlayerState) : IBinarySerializable
{
    public PlayerContextState PlayerContext { get; set; } = playerContext;
    public LocalState LocalState { get; set; } = localState;
    public OrvanePlayerState OrvanePlayerState { get; set; } = orvanePlayerState;
}

[Record]
public sealed class LocalState
{
    /// <summary>Commands that are not confirmed yet. The list is replaced as a whole and never modified.</summary>
    public List<Command> PendingCommands { get; set; } = [];
}
