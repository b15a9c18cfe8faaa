using QVX.Cloud.Shared.Utilities;

namespace QVX.Cloud.Shared.Game;

/// <summary>Tells this run of the game from every other of the same player.</summary>
public static class SessionInfo
{
    public static readonly string EmptySession = Guid.Empty.ToString();

    public static string SessionId { get; private set; } = Dice.NewId();
    public static string UserId { get; private set; } = Guid.Empty.ToString();

    /// <summary>Unix milliseconds. Events from before were applied in the state that was loaded.</summary>
    public static long StartupTime { get; } = new DateTimeOffset(CloudServerTimeProvider.DefaultTime).ToUnixTimeMilliseconds();

    // With it the values above are set at the first use of the class, and not before.
    static SessionInfo() { }

    /// <summary>Sets the session up, if nothing has asked for it yet.</summary>
    public static void Initialize() { }

    public static void SetSession(string id) => SessionId = id;
    public static void SetSessionEmpty() => SessionId = EmptySession;
    public static void SetUser(string id) => UserId = id;
    public static void SetUserEmpty() => UserId = Guid.Empty.ToString();
}
