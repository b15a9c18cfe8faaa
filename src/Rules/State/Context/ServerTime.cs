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
#pragma warning disable RS0030 // The one place where the rules' code meets the machine's clock.
    public static DateTime DefaultTime => DateTime.UtcNow;
#pragma warning restore RS0030

    public DateTime GetTime() => DefaultTime;
}
