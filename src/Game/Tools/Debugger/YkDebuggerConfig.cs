using Vantra;

namespace YKDebugger.CodeBase;

/// <summary>What the debugger opens, and how much it keeps.</summary>
public sealed class YkDebuggerConfig
{
    /// <summary>Everybody who can reach the page can read the log and run cheats, so by default only this machine can.</summary>
    public string HostName { get; init; } = "127.0.0.1";

    /// <summary>The first one that is tried: another window of the game may have it.</summary>
    public int Port { get; set; } = 8080;

    /// <summary>Records that are kept and shown.</summary>
    public int LogLimit { get; init; } = 100;

    /// <summary>Creates the parent of the debugger's windows on the screen.</summary>
    public Func<SceneObject> UiRoot { get; init; } = Windows.MakeRoot;

    public Func<SceneObject> LogRecordsWindow { get; init; } = Windows.MakeLog;

    /// <summary>Shown while the log is closed.</summary>
    public Func<SceneObject> ClosedWindow { get; init; } = Windows.MakeClosed;
}

public sealed record ApplicationInfo(string ProductName, string Version);
