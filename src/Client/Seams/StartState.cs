using Vantra;

namespace QVX;

// How far the game's start has progressed.
public static partial class Services
{
    /// <summary>Whether the player is signed in and everything that the menus need has been started.</summary>
    public static bool IsInitialized => Progress.Initialization.Task.IsCompleted;

    /// <summary>Completes when <see cref="IsInitialized"/> becomes true.</summary>
    public static TaskCompletionSource<bool> Initialization => Progress.Initialization;

    /// <summary>Whether this version may race; false when the game must be updated first.</summary>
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
