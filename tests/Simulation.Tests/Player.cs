using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using Vantra;

namespace QVX.Simulation;

/// <summary>Somebody with the game in front of him, on one of his machines.</summary>
internal class Player(Town world, string name, bool hasPhone, Device? device = null) : IDisposable
{
    private readonly Dictionary<Type, object> _sessionState = [];
    private int _dummyCommands;

    public string Name => name;

    /// <summary>Where he plays now.</summary>
    public Device Device { get; private set; } = device ?? NewDevice(world, name, hasPhone ? name : null);

    /// <summary>Where he played before; the game may still run there.</summary>
    public Device? Other { get; private set; }

    /// <summary>Of the game that he plays. Another one takes its place when he signs in with his account, or leaves it.</summary>
    public string Id { get; private set; } = "";

    /// <summary>All that were ever his.</summary>
    public HashSet<string> Games { get; } = [];

    /// <summary>The one that his account leads to; null as long as that is not known.</summary>
    public string? AccountGame { get; set; }

    /// <summary>Games whose account he has deleted.</summary>
    public HashSet<string> Orphans { get; } = [];

    /// <summary>Those in which he has what an evening needs.</summary>
    protected HashSet<string> FurnishedGames { get; } = [];

    public bool IsNew => !FurnishedGames.Contains(Id);

    /// <summary>Where he came to another game than his own.</summary>
    public List<string> Strays { get; } = [];

    public Line Line => Device.Line;
    public List<string> Errors => Device.Errors;
    public List<Exception> Told => Device.Told;

    /// <summary>Counts the starts of his game: what he was doing in the one before is cut off.</summary>
    public int Starts { get; private set; }

    /// <summary>The last of them: he can play, or has read why not.</summary>
    public Task Arrival { get; private set; } = Task.CompletedTask;

    public virtual bool IsHere => Arrival.IsCompletedSuccessfully && Told.Count == 0 && Do(static () => Services.User.IsReady);

    /// <summary>In a race that he lets stand still. Until it goes on, no ticket comes back, no job ends, and he sees no new missions.</summary>
    public bool IsPaused => Do(static () => GameTime.Scale == 0);

    /// <summary>What he has to remember from one deed to the next. A new start forgets it.</summary>
    public T Recall<T>() where T : class, new() => (T)(_sessionState.TryGetValue(typeof(T), out var value) ? value : _sessionState[typeof(T)] = new T());

    /// <summary>When he last looked for a duel, also before his game began anew.</summary>
    public TimeSpan LastSearch { get; private set; } = TimeSpan.MinValue / 2;

    /// <summary>Does something new that changes next to nothing. With its answer he hears of what he has missed.</summary>
    public Task Stir() => Do(() => Services.User.Execute(new PlayerFinishTutorialCommand($"x{_dummyCommands++}")));

    public void NoteSearch() => LastSearch = world.Time;

    /// <summary>He was shown somebody to race, since all duels were over last.</summary>
    public bool HasMetRival { get; set; }

    public void Note(string what) => world.Note($"   {Name} {what}");

    /// <inheritdoc cref="Device.Do{T}"/>
    public T Do<T>(Func<T> work) => Device.Do(work);

    /// <inheritdoc cref="Device.Do{T}"/>
    public void Do(Action work) => Device.Do(work);

    /// <summary>Starts the game. The one before is gone without a word, as when it is killed.</summary>
    public void Begin()
    {
        Starts++;
        _sessionState.Clear();
        var device = Device;
        Arrival = device.Start(id => OnSignedIn(device, id), _sessionState.Clear);
    }

    /// <summary>Sits down at another machine, where he is the same.</summary>
    public void ChangeDevice()
    {
        var next = Other;
        if (next is null)
        {
            next = NewDevice(world, $"{name} elsewhere", hasPhone ? name : null);
            next.TakeIdFrom(Device);
        }
        (Device, Other) = (next, Device);
        if (hasPhone && next.Home is { } home) next.Home = home is "" || Games.Contains(home) ? "" : null; // the phone knows which he played last, and that may have been elsewhere
    }

    /// <summary>Gives him what an evening needs.</summary>
    public virtual async Task Furnish(Random random)
    {
        var (user, balance) = (Services.User, Services.Balance);
        var otherCars = balance.Cars.Where(static car => !car.Hide).Select(static car => car.AssetName).OrderBy(_ => random.Next()).Take(random.Next(3));
        foreach (var car in otherCars.Prepend("kettra_boxen").Distinct().ToArray())
            await user.Execute(new AdminGrantOrvaneItemCommand(balance.Cars.First(model => model.AssetName == car).Id, ""));
        await user.ReloadUser();
        await user.Execute(new PlayerSelectCarCommand(user.Game.Cars[0].Id));
        await user.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(balance.CampaignRaces[^1]) });
        await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(balance.GetItem("soft"), 20_000 + random.Next(50_000)), ""));
        await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(balance.GetItem("hard"), 200 + random.Next(500)), ""));
        if (random.Next(3) == 0)
        {
            // He is among the best, whose places are paid when the season ends.
            var (points, last) = (user.CurrentCarBalance!.CarClass.DivisionCurrency, balance.Subdivisions.Max(static band => band.MinPoints));
            await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(points, last + random.Next(500)), ""));
        }
        await user.ReloadUser();
        ShowToOthers();
        FurnishedGames.Add(Id);
    }

    /// <summary>What he was given stands on the boards, as what he wins does.</summary>
    protected void ShowToOthers() => world.Core.With(Id, new CallContext(), static request =>
    {
        Cards.Update(request);
        return true;
    });

    public void Step(double seconds)
    {
        Device.Step(seconds);
        Other?.Step(seconds);
    }

    public void Dispose()
    {
        Device.Dispose();
        Other?.Dispose();
    }

    public override string ToString() => name;

    private static Device NewDevice(Town world, string name, string? phoneOwner) => new(world, name) { Platform = phoneOwner is null ? null : new TestPlatform { Name = phoneOwner } };

    /// <summary>He is in the game that he must be in.</summary>
    public void Expect(Device device, string? profile)
    {
        if (profile is null || (profile.Length > 0 ? device.Game == profile : Games.Contains(device.Game!))) return;
        Strays.Add($"{name} comes to {(Games.Contains(device.Game!) ? "another of his games" : "a game that was never his")}");
    }

    private void OnSignedIn(Device device, string id)
    {
        if (device.Game == id) return; // it was only read anew
        device.Game = id;
        Expect(device, device.Home);
        device.Home = id;
        device.Guests?.Remove(id);
        if (device != Device) return;
        Games.Add(id);
        world.Note($"   {name} plays the game {id[..4]}");
        Id = id;
    }
}
