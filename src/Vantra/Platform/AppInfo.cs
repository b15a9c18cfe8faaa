namespace Vantra;

/// <summary>Information about the running program.</summary>
public static class AppInfo
{
    /// <summary>Three numbers, without the suffix of a build.</summary>
    public static string Version { get; } = typeof(AppInfo).Assembly.GetName().Version!.ToString(3);

    /// <summary>Whether this is a program for developers; set by its project. A release leaves it out.</summary>
    public static bool IsDevelopment => AppContext.TryGetSwitch("Vantra.IsDevelopment", out var value) && value;
}
