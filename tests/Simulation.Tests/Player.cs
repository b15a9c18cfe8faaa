using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using Vantra;

namespace QVX.Simulation;

/// <summary>A simulated player, on one of their devices.</summary>
internal class Player(SimulatedWorld world, string name, bool hasPhone, Device? device = null) : IDisposable
{
    private readonly Dictionary<Type, object> _sessionState = [];
    private int _dummyCommands;

    public string Name => name;

    /// <summary>The device on which the player is playing now.</summary>
    public Device Device { get; private set; } = device ?? NewDevice(world, name, hasPhone ? name : null);

    /// <summary>The device used before. The game may still be running there.</summary>
    public Device? OtherDevice { get; private set; }

    /// <summary>The id of the current profile. Signing in to an account, or out of it, may lead to another profile.</summary>
    public string Id { get; private set; } = "";

    /// <summary>All profiles that this player has ever had.</summary>
    public HashSet<string> Profiles { get; } = [];

    /// <summary>The profile that the player's account leads to; null or empty while that is not known.</summary>
    public string? AccountGame { get; set; }

    /// <summary>Profiles whose account the player has deleted.</summary>
    public HashSet<string> ProfilesWithoutAccount { get; } = [];

    /// <summary>Profiles that were given what a simulation needs.</summary>
    protected HashSet<string> PreparedProfiles { get; } = [];

    public bool NeedsSetUp => !PreparedProfiles.Contains(Id);

    /// <summary>Sign-ins that led to a wrong profile.</summary>
    public List<string> WrongSignIns { get; } = [];

    public Line Line => Device.Line;
    public List<string> Errors => Device.Errors;
    public List<Exception> FatalErrors => Device.FatalErrors;

    /// <summary>How often the game was started. A new start interrupts the actions of the one before.</summary>
    public int Starts { get; private set; }

    /// <summary>Completes when the latest start has led to a profile or to an error message.</summary>
    public Task Startup { get; private set; } = Task.CompletedTask;

    public virtual bool CanPlay => Startup.IsCompletedSuccessfully && FatalErrors.Count == 0 && Do(static () => Services.User.IsReady);

    /// <summary>Whether the player has paused a race. Until it continues, no ticket regenerates, no job ends, and no new missions are shown.</summary>
    public bool IsPaused => Do(static () => GameTime.Scale == 0);

    /// <summary>Returns state that is kept from one action to the next. A restart of the game clears it.</summary>
    public T GetSessionState<T>() where T : class, new() => (T)(_sessionState.TryGetValue(typeof(T), out var value) ? value : _sessionState[typeof(T)] = new T());

    /// <summary>When the player last looked for a duel, also before a restart of the game.</summary>
    public TimeSpan LastSearch { get; private set; } = TimeSpan.MinValue / 2;

    /// <summary>Sends a command that changes next to nothing. Its response also delivers events that were missed.</summary>
    public Task SendDummyCommand() => Do(() => Services.User.Execute(new PlayerFinishTutorialCommand($"x{_dummyCommands++}")));

    /// <inheritdoc cref="DuelHost.Join"/>
    public bool JoinRace(string matchId) => world.DuelHost.Join(matchId, Id);

    public void NoteSearch() => LastSearch = world.Time;

    /// <summary>Whether the player was shown a rival since all duels were last over.</summary>
    public bool HasMetRival { get; set; }

    /// <summary>Whether one of those rivals was another player.</summary>
    public bool HasMetPlayer { get; set; }

    /// <summary>Whether the player was shown an AI driver as their rival since the last check.</summary>
    public bool HasMetDriver { get; set; }

    /// <summary>The match ids of duels that the game has given up since the last check.</summary>
    public List<string?> FailedDuels { get; } = [];

    public void Log(string what) => world.Log($"   {Name} {what}");

    /// <inheritdoc cref="Device.Do{T}"/>
    public T Do<T>(Func<T> work) => Device.Do(work);

    /// <inheritdoc cref="Device.Do{T}"/>
    public void Do(Action work) => Device.Do(work);

    /// <summary>Starts the game. One that is still running is killed without a clean exit.</summary>
    public void StartGame()
    {
        Starts++;
        _sessionState.Clear();
        var device = Device;
        Startup = device.Start(id => OnSignedIn(device, id), _sessionState.Clear);
    }

    /// <summary>Continues on another device, with the same identity.</summary>
    public void ChangeDevice()
    {
        var next = OtherDevice;
        if (next is null)
        {
            next = NewDevice(world, $"{name} elsewhere", hasPhone ? name : null);
            next.TakeIdFrom(Device);
        }
        (Device, OtherDevice) = (next, Device);
        if (hasPhone && next.ExpectedProfile is { } expected) next.ExpectedProfile = expected is "" || Profiles.Contains(expected) ? "" : null; // the phone's platform knows the last profile, which may have been played on the other device
    }

    /// <summary>Gives the player the cars, currency and progress that a simulation needs.</summary>
    public virtual async Task SetUp(Random random)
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
            // Makes the player one of the best, who win prizes when the season ends.
            var (points, last) = (user.CurrentCarBalance!.CarClass.DivisionCurrency, balance.Subdivisions.Max(static band => band.MinPoints));
            await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(points, last + random.Next(500)), ""));
        }
        await user.ReloadUser();
        UpdateLeaderboards();
        PreparedProfiles.Add(Id);
    }

    /// <summary>Updates the leaderboards, as after a win.</summary>
    protected void UpdateLeaderboards() => world.Core.RunForPlayer(Id, new CallContext(), static request =>
    {
        PlayerCards.Update(request);
        return true;
    });

    public void Step(double seconds)
    {
        Device.Step(seconds);
        OtherDevice?.Step(seconds);
    }

    public void Dispose()
    {
        Device.Dispose();
        OtherDevice?.Dispose();
    }

    public override string ToString() => name;

    private static Device NewDevice(SimulatedWorld world, string name, string? phoneOwner) => new(world, name) { Platform = phoneOwner is null ? null : new TestPlatform { Name = phoneOwner } };

    /// <summary>Reports a sign-in that led to another profile than expected.</summary>
    public void CheckProfile(Device device, string? profile)
    {
        if (profile is null || (profile.Length > 0 ? device.Game == profile : Profiles.Contains(device.Game!))) return;
        WrongSignIns.Add($"{name} is signed in to {(Profiles.Contains(device.Game!) ? "another of their profiles" : "a profile that was never theirs")}");
    }

    private void OnSignedIn(Device device, string id)
    {
        if (device.Game == id) return; // the same profile was reloaded
        device.Game = id;
        CheckProfile(device, device.ExpectedProfile);
        device.ExpectedProfile = id;
        device.GuestProfiles?.Remove(id);
        if (device != Device) return;
        Profiles.Add(id);
        world.Log($"   {name} signs in to profile {id[..4]}");
        Id = id;
    }
}
