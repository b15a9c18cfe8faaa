using System.Text;
using QVX.Cloud.Shared.Utilities;

namespace QVX.BackEnd;

/// <param name="CarId">The record id of the current car; null for none.</param>
public sealed record KnownPlayer(string Id, string Name, string? CarId);

/// <summary>
/// The players whose games are stored on this machine. Also keeps a backup of the id that signed in last, in case the game's
/// preferences are lost.
/// </summary>
public sealed class LocalPlayers
{
    private const string FileName = "signed-in";

    private readonly BackEndCore _core;
    private readonly StateArchive _archive;
    private string? _savedId;

    internal LocalPlayers(BackEndCore core, StateArchive archive) => (_core, _archive) = (core, archive);

    /// <summary>Returns the internal id that signed in last; null if none has. A secret.</summary>
    public string? FindLastUser() => _archive.Read(FileName) is { } content && Encoding.ASCII.GetString(content) is var id && Guid.TryParse(id, out _) ? id : null;

    /// <summary>Returns the players whose games are stored here.</summary>
    public IReadOnlyList<KnownPlayer> GetPlayers() => _core.City
        .Read(city => city.Cards.Select(card => new KnownPlayer(card.Key, card.Value.Name, card.Value.Car)).ToArray())
        .Where(player => _archive.Has(player.Id)).ToArray();

    /// <param name="internalId">A secret.</param>
    public bool HasGame(string internalId) => _core.FindPlayerId(internalId) is { } playerId && _archive.Has(playerId);

    /// <summary>Creates a new internal id for a player of this machine. The lost one cannot be derived from the player's id.</summary>
    public string CreateReplacementId(KnownPlayer player)
    {
        var id = RandomSource.NewId();
        _core.City.Change(city => city.Readmitted[id] = player.Id);
        return id;
    }

    internal void RememberLastUser(string internalId)
    {
        if (internalId == _savedId) return;
        try
        {
            _core.Setup.Files.Write(FileName, Encoding.ASCII.GetBytes(internalId));
            _savedId = internalId;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(e); // only a backup, needed when the preferences are lost
        }
    }
}
