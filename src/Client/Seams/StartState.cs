using Vantra;

namespace QVX;

// How far the game has come.
public static partial class Services
{
    /// <summary>The player is here and everything was begun that the menus need.</summary>
    public static bool IsInitialized => Progress.Initialization.Task.IsCompleted;

    /// <summary>Completes with it.</summary>
    public static TaskCompletionSource<bool> Initialization => Progress.Initialization;

    /// <summary>False when this version of the game must be updated before it may race.</summary>
    public static bool IsSatisfiedMinVersion { get => Progress.IsSatisfiedMinVersion; internal set => Progress.IsSatisfiedMinVersion = value; }

    internal static StartProgress Progress => GameLoop.Current.Part<StartProgress>();

    internal sealed class StartProgress
    {
        public TaskCompletionSource<bool> Initialization { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public bool IsSatisfiedMinVersion { get; set; } = true;
        public Task? Loading { get; set; }
        public bool WatchesNetwork { get; set; }
    }
}
