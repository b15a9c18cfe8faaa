using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Utilities;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using YK.Auth;
using YK.Auth.Google;

namespace QVX.Simulation;

/// <summary>A device with the game installed.</summary>
internal class Device : IDisposable
{
    private readonly SimulatedWorld _world;
    private readonly string _name, _file;
    private GameLoop? _loop;
    private ProcessClock? _clock;

    public Device(SimulatedWorld world, string name) => (_world, _name, _file) = (world, name, $"{name}.json");

    /// <summary>How far the device's clock is ahead of the correct time.</summary>
    public TimeSpan ClockOffset { get; private set; }

    /// <summary>The sign-in service of a phone's platform; null for a device without one.</summary>
    public TestPlatform? Platform { get; init; }

    public Line Line { get; private set; } = null!;

    /// <summary>The profile that the next sign-in must lead to: empty for any of the player's own, null for any at all, including a new one.</summary>
    public string? ExpectedProfile { get; set; }

    /// <summary>The profile signed in since the game was started.</summary>
    public string? Game { get; set; }

    /// <summary>
    /// Profiles played on this device without an account, latest first. Signing out of an account returns to one of them. Null when
    /// they are not known.
    /// </summary>
    public List<string>? GuestProfiles { get; set; } = [];

    /// <summary>Errors in the game's log since the last check.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Errors shown to the player in a message that ends the game.</summary>
    public List<Exception> FatalErrors { get; } = [];

    public bool IsRunning => _loop is not null;

    /// <summary>Starts the game. One that is still running is killed without a clean exit.</summary>
    /// <param name="signedIn">Called each time a profile has been loaded.</param>
    public Task Start(Action<string> signedIn, Action signedOut) => Do(() =>
    {
        Kill();
        _clock = new(_world.Clock) { Offset = ClockOffset };
        _loop = new() { Time = _clock };
        Game = null;
        Errors.Clear();
        FatalErrors.Clear();
        GameLoop.Logged += message =>
        {
            if (message.IsError) Errors.Add(message.Text);
            if (_world.IncludesGameLogs) _world.Log($"      {_name}'s log: {message.Line}");
        };
        Line = new(_world, RandomSource.NewId());
        var time = _clock;
        return Open(() => _world.IsBackEndEmbedded ? Task.FromResult<IBackEndLink>(new EmbeddedLink(_world)) : Line.Connect(time), time, () => signedIn(Services.User.Game.PlayerId), signedOut);
    });

    /// <summary>Starts the game and completes when a player is signed in.</summary>
    protected virtual Task Open(Func<Task<IBackEndLink>> connect, TimeProvider time, Action signedIn, Action signedOut)
    {
        QVX.UI.Screens.Initialization();
        if (Platform is not null) Services.Set<IPlayGames>(Platform);
        Services.Set(new UserData(time));
        Services.Set(new ServerData(connect, time, sessionId: RandomSource.NewId(), preferences: new(_file)) { Report = FatalErrors.Add });
        Services.Set(new PlayersData());
        Services.MakeGameServices();
        Services.User.OnInitialized += signedIn;
        Services.Server.AuthUser.FindLocalUserId = WhichPlayerPopup.FindLocalUserId;
        Services.Server.AuthUser.GoToLogin = () =>
        {
            Preloader.Close();
            signedOut();
            return Task.CompletedTask;
        };
        return Services.Server.AuthUser.WaitAuthorization();
    }

    /// <summary>Copies the identity stored on another device, so that both sign in as the same player.</summary>
    public void TakeIdFrom(Device other)
    {
        if (!File.Exists(other._file)) return; // no sign-in has happened there yet
        File.Copy(other._file, _file);
        ExpectedProfile = other.ExpectedProfile;
        GuestProfiles = other.GuestProfiles?.ToList();
    }

    /// <summary>Deletes the game's stored data, including the backup copy.</summary>
    public void Forget()
    {
        Stop();
        File.Delete(_file);
        File.Delete(_file + ".last");
        GuestProfiles = [];
    }

    /// <summary>Corrupts the game's stored data. Does nothing and returns false when the backup copy could not replace it.</summary>
    public bool Damage()
    {
        if (!File.Exists(_file) || !File.Exists(_file + ".last") || ReadId(_file) != ReadId(_file + ".last")) return false;
        Stop();
        File.WriteAllText(_file, File.ReadAllText(_file)[..^5]);
        return true;

        static string ReadId(string file) => new Preferences(file).GetText(AuthManager.UserIdPrefsKey);
    }

    /// <summary>Sets the clock, also while the game is running.</summary>
    public void SetClock(TimeSpan offset)
    {
        ClockOffset = offset;
        if (_clock is not null) _clock.Offset = offset;
    }

    public void Stop() => Do(Kill);

    /// <summary>Runs work inside this device's game. Whatever it starts asynchronously continues in the following frames.</summary>
    public T Do<T>(Func<T> work)
    {
        T result = default!;
        Do(() => { result = work(); });
        return result;
    }

    public void Do(Action work) => DeterministicThreadPool.RunWithQueuedWork(() =>
    {
        _loop?.Resume();
        try { work(); }
        finally { _loop?.Suspend(); }
    });

    public virtual void Step(double seconds)
    {
        if (IsRunning) Do(() => _loop?.Step(seconds, draws: false));
    }

    public void Dispose() => Stop();

    private void Kill()
    {
        _clock?.End();
        _loop?.Dispose();
        _loop = null;
    }
}
