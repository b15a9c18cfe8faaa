using QVX.Files;

namespace QVX;

/// <summary>
/// Keeps what the game logs in a file of the data folder, and that of the run before beside it, so that somebody can look
/// after a crash.
/// </summary>
public sealed class AppLogPrinter : ILogPrinter
{
    private const string Name = "log.txt", NameBefore = "log-before.txt";

    private readonly Lock _lock = new();
    private StreamWriter? _writer;

    private AppLogPrinter(StreamWriter writer) => _writer = writer;

    /// <summary>Empty when there is none.</summary>
    public static string Path { get; private set; } = "";

    public static void InitializeRuntime(DataFolder folder)
    {
        try
        {
            var path = folder.PathOf(Name);
            if (folder.Exists(Name)) File.Move(path, folder.PathOf(NameBefore), overwrite: true);
            var printer = new AppLogPrinter(new(path) { AutoFlush = true }); // a crash must not take the last lines along
            Log.InstallPrinter(printer);
            Path = path;
            AppDomain.CurrentDomain.UnhandledException += (_, crash) =>
            {
                printer.Print($"The game has crashed.\n{crash.ExceptionObject}");
                Console.Error.WriteLine($"The game has crashed. What it did until then is in {Path}");
            };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The log is kept in no file: {e.Message}");
        }
    }

    public void Write(LogMessage message) => Print($"{message}");
    public void Info(string module, string message, object? properties) => Print($"[{module}] {message}");
    public void Error(Exception exception, object? properties) => Print($"{exception}");

    private void Print(string text)
    {
        lock (_lock)
        {
            try
            {
                _writer?.WriteLine($"[{DateTime.Now:HH:mm:ss.fff}] {text}");
            }
            catch (IOException)
            {
                _writer = null; // the disk is full: the game goes on without
            }
        }
    }
}
