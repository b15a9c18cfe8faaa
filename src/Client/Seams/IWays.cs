namespace QVX;

/// <summary>Ways to screens, for the widgets on others: they cannot name them.</summary>
public interface IWays
{
    Task ToMain();
    Task ToSettings();
    Task ToShop();
    Task ToMissions();

    /// <summary>All that is being worked on.</summary>
    Task ToTimers();

    /// <summary>Where a car is repaired.</summary>
    Task ToService(string carObjectId);
}

/// <summary>There are no screens.</summary>
public sealed class NoWays : IWays
{
    public Task ToMain() => Task.CompletedTask;
    public Task ToSettings() => Task.CompletedTask;
    public Task ToShop() => Task.CompletedTask;
    public Task ToMissions() => Task.CompletedTask;
    public Task ToTimers() => Task.CompletedTask;
    public Task ToService(string carObjectId) => Task.CompletedTask;
}

public static partial class Services
{
    public static IWays Ways => GetOrTwin<IWays, NoWays>();
}
