using QVX.Cloud.Shared;
using Vantra;

namespace QVX;

/// <summary>What was decided when the game was built.</summary>
public sealed class AppConfigData
{
    public string Environment = "";
    public string AssetsUrl = "";
    public string Version = "";

    /// <summary>Only builds for phones need one.</summary>
    public string GoogleWebId = "";
}

public static class AppConfig
{
    public static AppConfigData Config => Services.Storage.Get<AppConfigData>() ?? new();

    /// <summary>Which back end the game speaks with.</summary>
    public static string Environment => string.IsNullOrWhiteSpace(Config.Environment) ? AppEnvironment.Dev : Config.Environment;

    public static string Version => AppInfo.Version;

    /// <summary>As players see it. Those who play on their own machine need not know which back end that is.</summary>
    public static string ApplicationVersion => AppEnvironment.IsLocal(Config.Environment) ? Version : $"{Config.Version}-{Config.Environment}";
    public static string AssetsUrl => Config.AssetsUrl;

    /// <summary>For tools and tests.</summary>
    public static void SetConfig(AppConfigData config) => Services.Storage.Add(config);
}
