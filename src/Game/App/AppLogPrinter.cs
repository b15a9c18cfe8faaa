using System.Globalization;
using QVX.Cloud.Shared.Logger;
using Vantra;

namespace QVX;

/// <summary>Brings what the rules log into the game's own log, so that a refused command says why.</summary>
public sealed class AppLogPrinter : ILogPrinter
{
    private static int _isInstalled;

    [BeforeFirstWake]
    public static void InitializeRuntime()
    {
        if (Interlocked.Exchange(ref _isInstalled, 1) == 0) Log.InstallPrinter(new AppLogPrinter());
    }

    public void Info(string module, string message, object? properties) => EngineLog.Info($"[{Now}] [{module}] {message}");

    public void Error(Exception exception, object? properties) => EngineLog.Error($"[{Now}] {exception}");

    private static string Now => DateTime.Now.ToString("G", CultureInfo.CurrentCulture);
}
