namespace QVX.Tests.Logging;

[Collection(nameof(LogTests))]
public class LogTests
{
    [Fact]
    public void APrinterInstalledTwiceReceivesMessagesTwice()
    {
        using var log = new RecordedLog();
        Log.InstallPrinter(log);

        Log.Debug("a", 5);
        Log.Debug<Inner>("b");
        Log.Assert(true);
        Log.Assert(false);

        Assert.Equal([("LogTests", "a", 5), ("LogTests", "a", 5), ("QVX.Tests.Logging.LogTests+Inner", "b", null), ("QVX.Tests.Logging.LogTests+Inner", "b", null)], log.Infos);
        Assert.Equal(["Assertion failed", "Assertion failed"], log.Errors.Select(e => e.Message));
    }

    [Fact]
    public void TheTextOfADebugMessageIsOnlyBuiltIfItIsPrinted()
    {
        using var log = new RecordedLog();
        var built = 0;
        foreach (var isRead in (bool[])[false, true])
        {
            Log.IsDebugEnabled = isRead;
            Log.Debug($"step {++built:00}");
        }
        Assert.Equal(["step 01"], log.Infos.Select(static info => info.Message));
    }

    /// <summary>Tools that show or send errors cut long stack traces.</summary>
    [Fact]
    public void AStackTraceBeginsWithTheCodeThatLogsTheError()
    {
        var stacks = new List<string>();
        Log.Written += OnWritten;
        Log.Error("a");
        Log.Assert(false);
        Log.Written -= OnWritten;
        Assert.Equal(2, stacks.Count);
        Assert.All(stacks, static stack => Assert.StartsWith($"   at {typeof(LogTests).FullName}.", stack));

        void OnWritten(LogMessage message)
        {
            if (message.Module == nameof(LogTests)) stacks.Add(message.Stack); // other tests log, too
        }
    }

    [Fact]
    public void APrinterCanBeInstalledWhileAMessageIsBeingLogged()
    {
        using var log = new RecordedLog();
        Log.ClearPrinters();
        Log.InstallPrinter(new InstallingPrinter(log));

        Log.Debug("first");
        Log.Debug("second");

        Assert.Equal(["second"], log.Infos.Select(i => i.Message));
    }

    [Fact]
    public void TheConsoleShowsNeitherColourTagsNorForgedLines()
    {
        var (console, written) = (Console.Out, new StringWriter());
        Console.SetOut(written);
        try
        {
            new ConsoleLogPrinter().Info("race", "<color=green>Go, car 1 <2>!</color>\n[race] Won", null);
        }
        finally
        {
            Console.SetOut(console);
        }
        Assert.EndsWith(string.Join(Environment.NewLine, "[race] Go, car 1 <2>!", "  [race] Won", ""), written.ToString());
    }

    private sealed class Inner;

    private sealed class InstallingPrinter(ILogPrinter other) : ILogPrinter
    {
        public void Info(string module, string message, object? context) => Log.InstallPrinter(other);
        public void Error(Exception exception, object? context) { }
    }
}
