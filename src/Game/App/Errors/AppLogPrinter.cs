using QVX.Files;

namespace QVX;

/// <summary>
/// Keeps what the game logs in a file of the data folder, and that of the run before beside it, so that somebody can look
/// after a crash.
/// </summary>
public sealed class AppLogPrinter : ILogPrinter
{
    private const string Name = "log.txt", NameBefore = "log-before.txt";

    /// <summary>In bytes, but for a crash. Whatever fails in every frame must not fill the disk.</summary>
    private const long Longest = 100_000_000;

    private readonly Lock _lock = new();
    private readonly StreamWriter _writer;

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
                printer.Print($"The game has crashed.\n{crash.ExceptionObject}", isLast: true);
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

    /// <param name="text">Only its first line begins at the edge: names that players send may hold line breaks, and would forge messages.</param>
    /// <param name="isLast">Of this run.</param>
    private void Print(string text, bool isLast = false)
    {
        lock (_lock)
        {
            try
            {
                if (isLast || _writer.BaseStream.Length < Longest) _writer.WriteLine($"[{DateTime.Now:HH:mm:ss.fff}] {text.ReplaceLineEndings("\n  ")}");
            }
            catch (IOException)
            {
                // The disk is full: the game goes on without, until there is room again.
            }
        }
    }
}
