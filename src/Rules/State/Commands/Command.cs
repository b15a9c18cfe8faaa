using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Game.Commands;

public interface IGameContextProvider
{
    GameContext Context { get; }
}

/// <summary>A command, or an object that contains one.</summary>
public interface ICommandProxy
{
    Command Command { get; }
}

/// <summary>
/// A change of a player's state. Client and back end both check and then execute it, each with its own
/// command object and state. Only members marked with <c>[JsonProperty]</c> are stored and sent. Others can
/// keep results of the check for the execution that follows on the same object.
/// </summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public abstract class Command : IGameContextProvider, ICommandProxy, IAggregateCommand<GameAggregate>
{
    /// <summary>
    /// The position in the sequence of commands, for back ends that number them. The
    /// game's own back end numbers events instead, and this stays 0.
    /// </summary>
    [JsonProperty] public long SequenceNumber { get; set; }

    /// <summary>
    /// The checksum of the changed objects, for back ends that compare it. Null if
    /// it is not calculated yet, empty if it is not needed.
    /// </summary>
    [JsonProperty] public string? Checksum { get; set; }

    /// <summary>Ids of the changed game objects. If a message contains null, the list is empty.</summary>
    [JsonProperty] public List<string> DirtyObjects { get; private set => field = value ?? []; } = [];

    /// <summary>When the back end issued the command.</summary>
    [JsonProperty] public DateTime GameTime { get; set; }

    /// <summary>Null, except while the command is checked or executed.</summary>
    public GameContext Context { get; private set; } = null!;

    /// <summary>
    /// The current time for commands that only the back end issues. It stamps them, so that all copies of the state calculate with
    /// the same time. Players' commands use the time of the context; otherwise a client could choose it.
    /// </summary>
    public DateTime IssueTime => GameTime == default ? Context.TimeManager.GetTime() : GameTime;

    Command ICommandProxy.Command => this;

    /// <summary>Whether the command can be executed. Does not change the state. An exception is logged and counts as false.</summary>
    public bool Check(GameContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        Context = context;
        try
        {
            return Check();
        }
        catch (Exception e)
        {
            Log.Error(e);
            return false;
        }
        finally
        {
            Context = null!;
        }
    }

    /// <summary>Must only be called after <see cref="Check(GameContext)"/> has returned true, on the same object.</summary>
    public void Execute(GameContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        Context = context;
        try
        {
            Execute();
        }
        finally
        {
            Context = null!;
        }
    }

    public void MarkDirty(StateObject changed) => MarkDirty(changed.Id);
    public void MarkDirty(string objectId) => DirtyObjects.Add(objectId);

    public override string ToString() => $"{SequenceNumber} - {GetType().FullName}";

    /// <summary>
    /// Whether a name has a valid length. Clients choose some of the names that are
    /// stored permanently, and could fill the state with them.
    /// </summary>
    protected static bool IsName(string? text) => text is { Length: > 0 and <= 100 };

    protected virtual bool Check() => true;
    protected abstract void Execute();
}
