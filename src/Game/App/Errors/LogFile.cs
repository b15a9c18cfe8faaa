using QVX.Files;
using Vantra;

namespace QVX;

/// <summary>
/// Keeps what the game logs in a file of the data folder, and that of the run before beside it, so that somebody can look
/// after a crash.
/// </summary>
internal static class LogFile
{
    private const string Name = "log.txt", NameBefore = "log-before.txt";

    private static readonly Lock Lock = new();
    private static StreamWriter? _writer;

    /// <summary>Empty when there is none.</summary>
    public static string Path { get; private set; } = "";

    public static void Begin(DataFolder folder)
    {
        try
        {
            var path = folder.PathOf(Name);
            if (folder.Exists(Name)) File.Move(path, folder.PathOf(NameBefore), overwrite: true);
            _writer = new(path) { AutoFlush = true }; // a crash must not take the last lines along
            Path = path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The log is kept in no file: {e.Message}");
            return;
        }
        EngineLog.Written += static message => Write($"{message.Kind}: {message.Text}", message.Kind is LogKind.Log ? "" : message.Stack);
        AppDomain.CurrentDomain.UnhandledException += static (_, crash) =>
        {
            Write("The game has crashed.", $"{crash.ExceptionObject}");
            Console.Error.WriteLine($"The game has crashed. What it did until then is in {Path}");
        };
    }

    private static void Write(string line, string more)
    {
        lock (Lock)
        {
            try
            {
                _writer?.WriteLine($"{DateTime.Now:HH:mm:ss.fff} {line}");
                if (more.Length > 0) _writer?.WriteLine(more);
            }
            catch (IOException)
            {
                _writer = null; // the disk is full: the game goes on without
            }
        }
    }
}
