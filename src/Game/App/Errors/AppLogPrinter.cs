using QVX.Files;

namespace QVX;

/// <summary>Writes the log to a file in the data folder, and keeps the file of the previous run, for example to investigate a crash.</summary>
public sealed class AppLogPrinter : ILogPrinter
{
    private const string Name = "log.txt", NameBefore = "log-before.txt";

    /// <summary>Beyond this size only a crash is written: an error in every frame must not fill the disk.</summary>
    private const long MaxBytes = 100_000_000;

    private readonly Lock _lock = new();
    private readonly StreamWriter _writer;

    private AppLogPrinter(StreamWriter writer) => _writer = writer;

    /// <summary>Path of the log file; empty when there is none.</summary>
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
                Console.Error.WriteLine($"The game has crashed. Its log is {Path}");
            };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The log cannot be written to a file: {e.Message}");
        }
    }

    public void Write(LogMessage message) => Print($"{message}");
    public void Info(string module, string message, object? properties) => Print($"[{module}] {message}");
    public void Error(Exception exception, object? properties) => Print($"{exception}");

    /// <param name="text">Further lines are indented: players' names may contain line breaks, and could otherwise forge log entries.</param>
    /// <param name="isLast">Whether the run ends with it; then the size limit does not apply.</param>
    private void Print(string text, bool isLast = false)
    {
        lock (_lock)
        {
            try
            {
                if (isLast || _writer.BaseStream.Length < MaxBytes) _writer.WriteLine($"[{DateTime.Now:HH:mm:ss.fff}] {text.ReplaceLineEndings("\n  ")}");
            }
            catch (IOException)
            {
                // The disk is full; logging resumes when there is room again.
            }
        }
    }
}
