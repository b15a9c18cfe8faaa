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

/// <summary>What is, or speaks for, a command.</summary>
public interface ICommandProxy
{
    Command Command { get; }
}

/// <summary>
/// A change of a player's state. Client and back end check it and then execute it, each on a command object and a
/// state of its own. Only members marked with <c>[JsonProperty]</c> are stored and sent; what a check finds may be
/// kept in others, for the execution that follows it on the same object.
/// </summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public abstract class Command : IGameContextProvider, ICommandProxy, IAggregateCommand<GameAggregate>
{
    /// <summary>For a back end that counts commands: the place in their sequence. The game's own counts events, and it stays 0.</summary>
    [JsonProperty] public long SequenceNumber { get; set; }

    /// <summary>Of the objects that the command changed, for a back end that compares them. Null: not computed yet; empty: not wanted.</summary>
    [JsonProperty] public string? Checksum { get; set; }

    /// <summary>Ids of the changed game objects. A message that says there are none has an empty list.</summary>
    [JsonProperty] public List<string> DirtyObjects { get; private set => field = value ?? []; } = [];

    /// <summary>When the back end issued the command.</summary>
    [JsonProperty] public DateTime GameTime { get; set; }

    /// <summary>Null, except while the command is checked or executed.</summary>
    public GameContext Context { get; private set; } = null!;

    /// <summary>
    /// "Now" for commands that only a back end issues: it stamps them, and every copy of the state reckons with the
    /// same moment. Players' commands go by the context's time, or they could choose theirs.
    /// </summary>
    public DateTime IssueTime => GameTime == default ? Context.TimeManager.GetTime() : GameTime;

    Command ICommandProxy.Command => this;

    /// <summary>Whether the command may be executed. Changes nothing. An error in it is logged and means no.</summary>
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

    /// <summary>Only after <see cref="Check(GameContext)"/> has allowed it, on the same object.</summary>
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

    /// <summary>Clients choose some of the names that are stored for good, and could fill the state with them.</summary>
    protected static bool IsName(string? text) => text is { Length: > 0 and <= 100 };

    protected virtual bool Check() => true;
    protected abstract void Execute();
}
