using Q2X.Server.Embedded;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>A player in the back end's memory: the authoritative game state and the record that belongs to it.</summary>
internal sealed class StoredPlayer(string id)
{
    public string Id => id;

    /// <summary>Lets in one request at a time. A thread that holds it must not wait for another player's, or they could deadlock.</summary>
    public Lock Gate { get; } = new();

    public RequestClock Clock { get; } = new();

    /// <summary>Null when it must be read.</summary>
    public GameAggregate? Game { get; private set; }

    public PlayerRecord Record { get; private set; } = new();

    /// <summary>Whether the player was just loaded and not yet compared with the city's data.</summary>
    public bool IsJustRead { get; set; }

    /// <summary>When the loaded file was saved, by the clock of that time.</summary>
    public DateTime? SavedAt { get; private set; }

    /// <summary>The number of the player's last event.</summary>
    public long Version { get; set; }

    public DateTime LastUse { get; set; }

    /// <summary>Discards the state after an error: it may hold half a change, the file holds none.</summary>
    public void Drop() => Game = null;

    /// <summary>Loads the player. Nothing is assigned before the file was opened completely, so that an error does not turn a player into a new one.</summary>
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
        game.SuppressEvents = true;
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
