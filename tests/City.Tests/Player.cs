using System.Runtime.ExceptionServices;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Utilities;
using QVX.UI;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using Vantra;

namespace QVX.Evenings;

/// <summary>Somebody with the game in front of him. A game belongs to a thread, so each has one; they take turns.</summary>
internal sealed class Player : IDisposable
{
    private readonly Town _town;
    private readonly Preferences _device = new(Path.Combine(Path.GetTempPath(), Path.GetRandomFileName()));
    private readonly Thread _thread;
    private readonly SemaphoreSlim _begin = new(0), _end = new(0);
    private readonly Dictionary<Type, object> _memory = [];
    private Action? _work;
    private GameLoop? _loop;
    private Lifetime? _life;

    public Player(Town town, string name)
    {
        (_town, Name) = (town, name);
        _thread = new(Live) { IsBackground = true, Name = name };
        _thread.Start();
    }

    public string Name { get; }

    /// <summary>What he has to remember from one deed to the next. A new start forgets it.</summary>
    public T Recall<T>() where T : class, new() => (T)(_memory.TryGetValue(typeof(T), out var known) ? known : _memory[typeof(T)] = new T());

    /// <summary>When he last looked for a duel, also before his game began anew.</summary>
    public TimeSpan LastSearch { get; private set; } = TimeSpan.MinValue / 2;

    public void NoteSearch() => LastSearch = _town.Time;
    public void Note(string what) => _town.Note($"   {Name} {what}");

    public string Id { get; private set; } = "";
    public Line Line { get; private set; } = null!;

    /// <summary>In his log, since somebody last looked.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>What he read in a message that ends the game.</summary>
    public List<Exception> Told { get; } = [];

    /// <summary>Whatever he does goes on in the frames that follow.</summary>
    public T Do<T>(Func<T> work)
    {
        T result = default!;
        Do(() => { result = work(); });
        return result;
    }

    public void Do(Action work)
    {
        ExceptionDispatchInfo? error = null;
        _work = () =>
        {
            try { work(); }
            catch (Exception e) { error = ExceptionDispatchInfo.Capture(e); }
        };
        _begin.Release();
        // Who waits for the pool in the middle of a frame gets it.
        while (!_end.Wait(1))
            if (_thread.ThreadState.HasFlag(ThreadState.WaitSleepJoin)) Pool.Run();
        Pool.Run();
        error?.Throw();
    }

    /// <summary>Starts the game. The one before is gone without a word, as when it is killed.</summary>
    public Task Begin() => Do(() =>
    {
        Leave();
        (_loop, _life) = (new(), new(_town.Clock));
        Errors.Clear();
        Told.Clear();
        _memory.Clear();
        GameLoop.Logged += message =>
        {
            if (message.IsError) Errors.Add(message.Text);
            if (_town.TellsLogs) _town.Note($"      {Name}'s log: {message.Line}");
        };
        QVX.UI.Screens.Initialization();
        Line = new(_town, Dice.NewId());
        Services.Set(new UserData(_life));
        Services.Set(new ServerData(() => Task.FromResult<IBackEndLink>(Line), _life, sessionId: Dice.NewId(), preferences: _device) { Report = Told.Add });
        Services.Set(new PlayersData());
        Services.MakeGameServices();
        return SignIn();

        async Task SignIn()
        {
            await Services.Server.AuthUser.WaitAuthorization();
            Id = Services.User.Game.PlayerId;
        }
    });

    /// <summary>Gives him what an evening needs.</summary>
    public Task Furnish(Random luck) => Do(async () =>
    {
        var (user, balance) = (Services.User, Services.Balance);
        var others = balance.Cars.Where(static car => !car.Hide).Select(static car => car.AssetName).OrderBy(_ => luck.Next()).Take(luck.Next(3));
        foreach (var car in others.Prepend("kettra_boxen").Distinct().ToArray())
            await user.Execute(new AdminGrantOrvaneItemCommand(balance.Cars.First(model => model.AssetName == car).Id, ""));
        await user.ReloadUser();
        await user.Execute(new PlayerSelectCarCommand(user.Game.Cars[0].Id));
        await user.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(balance.CampaignRaces[^1]) });
        await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(balance.GetItem("soft"), 20_000 + luck.Next(50_000)), ""));
        await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(balance.GetItem("hard"), 200 + luck.Next(500)), ""));
        await user.ReloadUser();
    });

    public void Step(double seconds) => Do(() => _loop?.Step(seconds, draws: false));

    public void Dispose()
    {
        Do(Leave);
        _work = null;
        _begin.Release();
        _thread.Join();
    }

    public override string ToString() => Name;

    private void Leave()
    {
        _life?.End();
        _loop?.Dispose();
        _loop = null;
    }

    private void Live()
    {
        while (true)
        {
            _begin.Wait();
            if (_work is not { } work) return;
            work();
            _end.Release();
        }
    }
}
