namespace Lanternfold.EventTracker;

public static class EventException
{
    /// <summary>The tracker is not set up yet. An event that was tracked waits for it.</summary>
    public sealed class SetupPending : Exception;

    public sealed class BufferNotConfigured : Exception;

    public sealed class RemoteNotConfigured : Exception;
}
