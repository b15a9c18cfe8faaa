using Vantra;

namespace YKDebugger.CodeBase;

/// <summary>What the debugger opens, and how much it keeps.</summary>
public sealed class YkDebuggerConfig
{
    /// <summary>Whoever reaches the page reads the log and runs cheats. So it is this machine's alone, unless somebody says otherwise.</summary>
    public string HostName { get; init; } = "127.0.0.1";

    /// <summary>The first one that is tried: another window of the game may have it.</summary>
    public int Port { get; set; } = 8080;

    /// <summary>Records that are kept and shown.</summary>
    public int LogLimit { get; init; } = 100;

    /// <summary>Under which the windows on the screen live.</summary>
    public Func<SceneObject> UiRoot { get; init; } = Windows.MakeRoot;

    public Func<SceneObject> LogRecordsWindow { get; init; } = Windows.MakeLog;

    /// <summary>Shown while the log is closed.</summary>
    public Func<SceneObject> ClosedWindow { get; init; } = Windows.MakeClosed;
}

public sealed record ApplicationInfo(string ProductName, string Version);
