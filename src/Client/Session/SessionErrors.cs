namespace QVX;

/// <summary>Messages by which the game's error handler recognises errors of the session.</summary>
public static class SessionErrors
{
    public const string LowClientVersion = "Low client version";
    public const string AnotherSession = "Another session";
}
