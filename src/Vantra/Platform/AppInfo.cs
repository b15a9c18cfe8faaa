namespace Vantra;

/// <summary>What is running.</summary>
public static class AppInfo
{
    /// <summary>Two to four numbers, without the suffix of a build.</summary>
    public static string Version { get; } = typeof(AppInfo).Assembly.GetName().Version!.ToString(3);

    /// <summary>Set by the project of a program that developers run; a release leaves it out.</summary>
    public static bool IsDevelopment => AppContext.TryGetSwitch("Vantra.IsDevelopment", out var value) && value;
}
