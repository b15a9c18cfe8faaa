using QVX.Cloud.Shared.Utilities;

namespace QVX.Cloud.Shared.Game;

/// <summary>Identifies this run of the game, to distinguish it from all other runs of the same player.</summary>
public static class SessionInfo
{
    public static readonly string EmptySession = Guid.Empty.ToString();

    public static string SessionId { get; private set; } = RandomSource.NewId();
    public static string UserId { get; private set; } = Guid.Empty.ToString();

    /// <summary>The start of the session in Unix milliseconds. Earlier events are already part of the state that was loaded.</summary>
    public static long StartupTime { get; } = new DateTimeOffset(CloudServerTimeProvider.DefaultTime).ToUnixTimeMilliseconds();

    // The static constructor delays the initialisation of the values above until the first use of the class.
    static SessionInfo() { }

    /// <summary>Initialises the session, unless that has already happened.</summary>
    public static void Initialize() { }

    public static void SetSession(string id) => SessionId = id;
    public static void SetSessionEmpty() => SessionId = EmptySession;
    public static void SetUser(string id) => UserId = id;
    public static void SetUserEmpty() => UserId = Guid.Empty.ToString();
}
