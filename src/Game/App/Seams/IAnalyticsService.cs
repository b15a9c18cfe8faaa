namespace QVX;

/// <summary>Learns how the game is played.</summary>
public interface IAnalyticsService
{
    Task Init();
    Task OnApplicationFocus(bool hasFocus);
    void Shutdown();
}

/// <summary>Nobody asks.</summary>
public sealed class NoAnalytics : IAnalyticsService
{
    public Task Init() => Task.CompletedTask;
    public Task OnApplicationFocus(bool hasFocus) => Task.CompletedTask;
    public void Shutdown() { }
}

public static partial class Services
{
    public static IAnalyticsService Analytics => GetOrTwin<IAnalyticsService, NoAnalytics>();
}
