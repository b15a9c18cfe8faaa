namespace QVX.Cloud.Shared.Game;

/// <summary>The back end's clock, as well as it is known here.</summary>
public interface IServerTimeProvider
{
    /// <summary>In UTC.</summary>
    DateTime GetTime();
}

/// <summary>For where the device's clock is the back end's.</summary>
public sealed class CloudServerTimeProvider : IServerTimeProvider
{
    public static DateTime DefaultTime => DateTime.UtcNow;

    public DateTime GetTime() => DefaultTime;
}
