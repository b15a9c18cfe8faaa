using System.Buffers;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote.Serializer;

namespace Q2X.Server.Embedded;

/// <summary>The players' files, one each, named like the player.</summary>
public sealed class LocalStateFileStorage
{
    private static readonly SearchValues<char> IdCharacters =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_");

    private readonly IStateFiles _files;
    private readonly StateArchive _archive;
    private readonly TimeProvider _time;

    public LocalStateFileStorage(IStateFiles files, TimeProvider time) : this(files, new StateArchive(files, time), time) { }

    internal LocalStateFileStorage(IStateFiles files, StateArchive archive, TimeProvider time) =>
        (_files, _archive, _time) = (files, archive, time);

    /// <summary>Whether an id is safe to use as a file name. Ids come from clients.</summary>
    public static bool IsPlayerId([NotNullWhen(true)] string? playerId) => playerId is { Length: > 0 and <= 64 } && !playerId.AsSpan().ContainsAnyExcept(IdCharacters);

    /// <summary>Returns a player's state; null when none is stored.</summary>
    public async Task<PlayerContextState?> FetchState(string playerId) =>
        await ReadSnapshot(playerId) is { Length: > 0 } text ? SnapshotStringToContext(text) : null;

    public Task Save(PlayerContextState state) => Save(state.Player.Id, [.. state.GetObjects()]);

    public Task Save(string playerId, List<StateObject?> objects)
    {
        Save(playerId, new DataWrapper(objects));
        return Task.CompletedTask;
    }

    /// <summary>Puts some of the player's objects into the file, in place of those with the same ids.</summary>
    public async Task UpdateState(PlayerContextState state, IEnumerable<string> objectIds)
    {
        var text = await ReadSnapshot(state.Player.Id) ?? throw new FormatException($"There is no saved game of the player {state.Player.Id}.");
        var objects = SnapshotStringToObjects(text) ?? throw new FormatException($"The saved game of the player {state.Player.Id} contains no objects.");
        foreach (var id in objectIds)
        {
            var place = objects.FindIndex(stored => stored?.Id == id);
            if (place < 0) objects.Add(state.GetObjectById(id));
            else objects[place] = state.GetObjectById(id);
        }
        await Save(state.Player.Id, objects);
    }

    /// <summary>Returns the file's text; null when there is none.</summary>
    public Task<string?> ReadSnapshot(string playerId) =>
        Task.FromResult(_files.Read(NameOf(playerId)) is { Length: > 0 } content ? Encoding.ASCII.GetString(content) : null);

    public static List<StateObject?>? SnapshotStringToObjects(string text) => DataSerializer.Instance.DeserializeFromString<DataWrapper>(text)?.Objects;

    /// <summary>Reads a state from a file's text; null for a text without a player.</summary>
    public PlayerContextState? SnapshotStringToContext(string text)
    {
        var stored = (SnapshotStringToObjects(text) ?? throw new FormatException("The text contains no objects.")).OfType<StateObject>().ToArray();
        return Array.Find(stored, state => state.Type == PlayerStateObject.TypeName) is { } player
            ? new PlayerContextState((PlayerStateObject)player, [.. stored.OfType<CarStateObject>()], _time.GetUtcNow().UtcDateTime)
            : null;
    }

    /// <summary>Opens a player's file or, if it is damaged, the one before it; null for a new player.</summary>
    /// <inheritdoc cref="StateArchive.Load{T,TResult}"/>
    internal TResult? Load<TResult>(string playerId, Func<DataWrapper, TResult> open) where TResult : class => _archive.Load(NameOf(playerId), open);

    internal void Save(string playerId, DataWrapper stored) => _archive.Save(NameOf(playerId), stored);

    private static string NameOf(string playerId) =>
        IsPlayerId(playerId) ? playerId : throw new ArgumentException($"\"{playerId}\" is not a player id.", nameof(playerId));
}
