using System.Text;
using QVX.Cloud.Shared.Utilities;

namespace QVX.BackEnd;

/// <param name="CarId">The record id of the car that he sits in; null for none.</param>
public sealed record KnownPlayer(string Id, string Name, string? CarId);

/// <summary>
/// The players of this machine, for whoever sits at it. The id that signs a player in lies in the game's preferences. When they are
/// lost, it is known here, too.
/// </summary>
public sealed class Household
{
    private const string FileName = "signed-in";

    private readonly BackEndCore _core;
    private readonly StateArchive _archive;
    private string? _noted;

    internal Household(BackEndCore core, StateArchive archive) => (_core, _archive) = (core, archive);

    /// <summary>The id that somebody has signed in with last; null when nobody has. A secret.</summary>
    public string? FindLastUser() => _archive.Read(FileName) is { } content && Encoding.ASCII.GetString(content) is var id && Guid.TryParse(id, out _) ? id : null;

    /// <summary>Those whose games are here.</summary>
    public IReadOnlyList<KnownPlayer> GetPlayers() => _core.City
        .Read(city => city.Cards.Select(card => new KnownPlayer(card.Key, card.Value.Name, card.Value.Car)).ToArray())
        .Where(player => _archive.Has(player.Id)).ToArray();

    /// <param name="internalId">A secret.</param>
    public bool HasGame(string internalId) => _core.FindPlayerId(internalId) is { } playerId && _archive.Has(playerId);

    /// <summary>Makes an id that signs in as a player who is here: from his own, nobody can get back to the one he had.</summary>
    public string Readmit(KnownPlayer player)
    {
        var id = Dice.NewId();
        _core.City.Change(city => city.Readmitted[id] = player.Id);
        return id;
    }

    internal void Note(string internalId)
    {
        if (internalId == _noted) return;
        try
        {
            _core.Setup.Files.Write(FileName, Encoding.ASCII.GetBytes(internalId));
            _noted = internalId;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(e); // it is needed only when another file is lost, too
        }
    }
}
