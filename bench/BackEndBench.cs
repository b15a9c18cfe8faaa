/*
 * Times a BackEndCore inside this process twice, first with its state in memory and then in files
 * in a temporary folder, so the two results can be compared. Each pass builds its own core, signs
 * in one player as a warm-up, times commands for a second player and then times a series of new
 * sign-ins. Every request goes through Call, which serializes it and turns a function error into
 * an exception, so a failed request ends the run instead of being timed as a success.
 */
using System.Diagnostics;
using Balance;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Remote.Calls.Auth;
using QVX.Files;

namespace Bench;

/// <summary>The back end in this process, with the real content and files on the disk: how fast it serves one player and a thousand.</summary>
internal static class BackEndBench
{
    private const int Commands = 2000;

    /// <summary>
    /// Needs at least one player, because the memory figure is an integer division by that number.
    /// </summary>
    public static void Run(int players)
    {
        var folder = Directory.CreateTempSubdirectory("back-end");
        try
        {
            Console.WriteLine("In memory:");
            Run(players, new MemoryFolder());
            Console.WriteLine("On disk:");
            Run(players, new FolderFiles(new DataFolder(folder.FullName)));
        }
        finally
        {
            // Each pass disposes its core before it returns, so the folder is deleted only after
            // the core that used it is gone.
            folder.Delete(recursive: true);
        }
    }

    private static void Run(int players, IStateFiles files)
    {
        using var core = new BackEndCore(new BackEndSetup
        {
            Balance = BalanceDatabase.LoadFromSources(new BalanceSource("", File.OpenRead(Content("BalancePackageData")))),
            City = CityContent.Load(File.ReadAllBytes(Content("CityPackageData"))),
            Files = files,
        });
        SignIn(core); // warm-up
        MeasureCommands(core, SignIn(core));
        MeasureSignIns(core, players);
    }

    private static void MeasureCommands(BackEndCore core, string player)
    {
        // These untimed commands repeat the first 100 of the timed loop, so JIT compilation weighs
        // less on the result.
        for (var i = 0; i < 100; i++) Execute(core, player, i);
        var (watch, processor) = (Stopwatch.StartNew(), ProcessorTime);
        for (var i = 0; i < Commands; i++) Execute(core, player, i);
        Console.WriteLine($"{Commands / watch.Elapsed.TotalSeconds:N0} commands per second, each saved; {(ProcessorTime - processor).TotalMilliseconds / Commands:N2} ms of processor time per command");
    }

    private static void MeasureSignIns(BackEndCore core, int players)
    {
        // A full collection before and another after the loop leave only memory that is still
        // held, not garbage. The result is cut to whole kilobytes: 5,000,000 bytes for 1000
        // players are 5000 each, printed as 4 kB.
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var (watch, processor) = (Stopwatch.StartNew(), ProcessorTime);
        for (var i = 0; i < players; i++) SignIn(core);
        // Both times are read before the second forced collection, which would otherwise count as
        // sign-in work.
        var (time, work) = (watch.Elapsed, ProcessorTime - processor);
        Console.WriteLine($"{players} new players: {time.TotalMilliseconds / players:N1} ms per sign-in, {work.TotalMilliseconds / players:N1} ms of processor time and {(GC.GetTotalMemory(true) - before) / players / 1024} kB of memory");
    }

    /// <summary>
    /// Asks for a new Process object each time, so no cached reading is returned. It sums all
    /// threads and can exceed the time on the clock.
    /// </summary>
    private static TimeSpan ProcessorTime => Process.GetCurrentProcess().TotalProcessorTime;

    private static string SignIn(BackEndCore core)
    {
        // A fresh id makes each call sign in a different player. The two calls that follow carry
        // this id; the commands and the load use the one that PlayerIds derives from it.
        var id = Guid.NewGuid().ToString();
        Call(core, new AuthCall(), id);
        Call(core, new GetPlayerIdCall(id), id);
        var player = PlayerIds.FromInternal(id)!;
        Send(core, player, new RevalidateOrvaneStateCommand());
        Send(core, player, new InitializeGameContextCommand(""));
        Send(core, player, new UpdateVersionCommand("1.0.0"));
        Call(core, new AggregateLoadQuery<GameAggregate> { AggregateAddress = player }, null);
        return player;
    }

    /// <summary>
    /// Even numbers finish a step with a name of its own and odd ones reset: 0 sends "step 0", 1 a
    /// reset, 2 "step 2".
    /// </summary>
    private static void Execute(BackEndCore core, string player, int number) =>
        Send(core, player, number % 2 == 0 ? new PlayerFinishTutorialCommand($"step {number}") : new PlayerResetTutorialCommand());

    private static void Send(BackEndCore core, string player, IAggregateCommand command) => Call(core, new AggregateCommandEnvelop(player, command), null);

    private static void Call(BackEndCore core, object call, string? player)
    {
        // A call carries either a player or the session "bench", never both.
        var context = new CallContext { PlayerId = player, SessionId = player is null ? "bench" : null, Client = core.Owner };
        var answer = core.Call(BackEndFunction.For(call), context, RemoteProtocol.CreateRemoteSerializer().SerializeAsArray(call));
        if (answer.FunctionError is not null) throw new InvalidOperationException(System.Text.Encoding.UTF8.GetString(answer.Payload));
    }

    private static string Content(string name) => Path.Combine(System.AppContext.BaseDirectory, "content", "Balance", "Generated", name + ".package");
}
