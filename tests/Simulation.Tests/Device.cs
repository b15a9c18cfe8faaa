using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Utilities;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using YK.Auth;
using YK.Auth.Google;

namespace QVX.Simulation;

/// <summary>A machine with the game on it.</summary>
internal class Device : IDisposable
{
    private readonly Town _world;
    private readonly string _name, _file;
    private GameLoop? _loop;
    private Lifetime? _clock;

    public Device(Town world, string name) => (_world, _name, _file) = (world, name, $"{name}.json");

    /// <summary>How far its clock is ahead of the right one.</summary>
    public TimeSpan Ahead { get; private set; }

    /// <summary>Null for a machine that knows no other sign-in.</summary>
    public TestPlatform? Platform { get; init; }

    public Line Line { get; private set; } = null!;

    /// <summary>The game that the next sign-in must lead to; empty for any that was his, null for a new one, too.</summary>
    public string? Home { get; set; }

    /// <summary>That is played here since the start.</summary>
    public string? Game { get; set; }

    /// <summary>Games that were played here without an account, the latest first. One of them goes on when an account is left. Null when nobody can know.</summary>
    public List<string>? Guests { get; set; } = [];

    /// <summary>In its log, since somebody last looked.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>What stood there in a message that ends the game.</summary>
    public List<Exception> Told { get; } = [];

    public bool IsRunning => _loop is not null;

    /// <summary>Starts the game. The one before is gone without a word, as when it is killed.</summary>
    /// <param name="signedIn">Each time that somebody's game is there.</param>
    public Task Start(Action<string> signedIn, Action signedOut) => Do(() =>
    {
        Kill();
        _clock = new(_world.Clock) { Ahead = Ahead };
        _loop = new() { Time = _clock };
        Game = null;
        Errors.Clear();
        Told.Clear();
        GameLoop.Logged += message =>
        {
            if (message.IsError) Errors.Add(message.Text);
            if (_world.TellsLogs) _world.Note($"      {_name}'s log: {message.Line}");
        };
        Line = new(_world, Dice.NewId());
        return Open(_world.IsInsideTheGame ? new InnerLine(_world) : Line, _clock, () => signedIn(Services.User.Game.PlayerId), signedOut);
    });

    /// <summary>Until somebody can play.</summary>
    protected virtual Task Open(IBackEndLink link, TimeProvider time, Action signedIn, Action signedOut)
    {
        QVX.UI.Screens.Initialization();
        if (Platform is not null) Services.Set<IPlayGames>(Platform);
        Services.Set(new UserData(time));
        Services.Set(new ServerData(() => Task.FromResult(link), time, sessionId: Dice.NewId(), preferences: new(_file)) { Report = Told.Add });
        Services.Set(new PlayersData());
        Services.MakeGameServices();
        Services.User.OnInitialized += signedIn;
        Services.Server.AuthUser.Recall = WhichPlayerPopup.Recall;
        Services.Server.AuthUser.GoToLogin = () =>
        {
            Preloader.Close();
            signedOut();
            return Task.CompletedTask;
        };
        return Services.Server.AuthUser.WaitAuthorization();
    }

    /// <summary>It signs in as the same one from now on.</summary>
    public void TakeIdFrom(Device other)
    {
        if (!File.Exists(other._file)) return; // it has signed in nobody yet
        File.Copy(other._file, _file);
        Home = other.Home;
        Guests = other.Guests?.ToList();
    }

    /// <summary>What it remembered is gone, and so is the copy.</summary>
    public void Forget()
    {
        Stop();
        File.Delete(_file);
        File.Delete(_file + ".last");
        Guests = [];
    }

    /// <summary>What it remembered cannot be read any more. False when the copy would not help out.</summary>
    public bool Damage()
    {
        if (!File.Exists(_file) || !File.Exists(_file + ".last") || ReadId(_file) != ReadId(_file + ".last")) return false;
        Stop();
        File.WriteAllText(_file, File.ReadAllText(_file)[..^5]);
        return true;

        static string ReadId(string file) => new Preferences(file).GetText(AuthManager.UserIdPrefsKey);
    }

    /// <summary>Also while the game runs.</summary>
    public void SetClock(TimeSpan offset)
    {
        Ahead = offset;
        if (_clock is not null) _clock.Ahead = offset;
    }

    public void Stop() => Do(Kill);

    /// <summary>Whatever is done goes on in the frames that follow.</summary>
    public T Do<T>(Func<T> work)
    {
        T result = default!;
        Do(() => { result = work(); });
        return result;
    }

    public void Do(Action work) => Pool.RunAfter(() =>
    {
        _loop?.GoOn();
        try { work(); }
        finally { _loop?.Rest(); }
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
