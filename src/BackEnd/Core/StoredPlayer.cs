using Q2X.Server.Embedded;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>A player as the back end keeps him in memory: the true copy of his game, and what belongs to it.</summary>
internal sealed class StoredPlayer(string id)
{
    public string Id => id;

    /// <summary>One request at a time. Whoever holds it waits for no other player's.</summary>
    public Lock Gate { get; } = new();

    public RequestClock Clock { get; } = new();

    /// <summary>Null when it must be read.</summary>
    public GameAggregate? Game { get; private set; }

    public PlayerRecord Record { get; private set; } = new();

    /// <summary>He was read from his file, and nobody has compared what the city knows of him.</summary>
    public bool IsJustRead { get; set; }

    /// <summary>As his file says, by the clock of then.</summary>
    public DateTime? SavedAt { get; private set; }

    /// <summary>The number of his last event.</summary>
    public long Version { get; set; }

    public DateTime LastUse { get; set; }

    /// <summary>After an error the copy may hold half a change. The file holds none.</summary>
    public void Drop() => Game = null;

    /// <summary>Only what was opened whole is ever seen: whoever asks again after an error finds the player unread, not new.</summary>
    public void Load(LocalStateFileStorage files, BackEndSetup setup)
    {
        var opened = files.Load(id, stored => Tuple.Create(stored, stored.Player is null ? null : new GameContext(ToSnapshot(stored), setup.Balance, Clock)));
        Record = opened?.Item1.Record ?? new PlayerRecord();
        Version = opened?.Item1.Version ?? 0;
        SavedAt = opened?.Item1.SavedAt;
        Game = new GameAggregate { Address = id };
        IsJustRead = true;
        if (opened?.Item2 is { } game) Begin(game);
    }

    public void Begin(GameContext game)
    {
        game.IsQuiet = true;
        Game!.State = game;
    }

    public DataWrapper ToFile()
    {
        var player = Game!.State!.PlayerContext;
        return new DataWrapper([.. player.GetObjects()])
        {
            Version = Version,
            SavedAt = Clock.Now,
            CarsIds = player.CarsIds,
            OrvaneAccount = player.OrvaneAccount,
            OrvanePlayerState = Game.State.OrvanePlayerState,
            SelectedRaceServerRegion = player.SelectedRaceServerRegion,
            Record = Record,
        };
    }

    private StateSnapshot ToSnapshot(DataWrapper stored)
    {
        var cars = stored.Cars;
        if (stored.SavedAt > Clock.Now)
            foreach (var car in cars) car.State.ForgetJobsBefore(stored.SavedAt);
        var player = new PlayerContextState(stored.Player!, cars, Clock.Now)
        {
            CarsIds = stored.CarsIds ?? [.. cars.Select(car => car.Id)],
            OrvaneAccount = stored.OrvaneAccount ?? OrvaneAccount.Empty,
            SelectedRaceServerRegion = stored.SelectedRaceServerRegion,
        };
        return new StateSnapshot(player, new LocalState(), stored.OrvanePlayerState ?? new OrvanePlayerState { IsDummy = true });
    }
}
