namespace QVX.Cloud.Shared.Game;

/// <summary>The back end's clock, as well as it is known here.</summary>
public interface IServerTimeProvider
{
    /// <summary>Returns the current time in UTC.</summary>
    DateTime GetTime();
}

/// <summary>Uses the device's clock, for programs in which that is the back end's clock.</summary>
public sealed class CloudServerTimeProvider : IServerTimeProvider
{
#pragma warning disable RS0030 // The only place where the rules read the machine's clock.
    public static DateTime DefaultTime => DateTime.UtcNow;
#pragma warning restore RS0030

    public DateTime GetTime() => DefaultTime;
}
