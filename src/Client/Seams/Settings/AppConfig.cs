using QVX.Cloud.Shared;
using Vantra;

namespace QVX;

/// <summary>Settings that were fixed when the game was built.</summary>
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

    /// <summary>The back end that the game connects to.</summary>
    public static string Environment => string.IsNullOrWhiteSpace(Config.Environment) ? AppEnvironment.Dev : Config.Environment;

    public static string Version => AppInfo.Version;

    /// <summary>The version as players see it. The environment is left out when the back end runs locally.</summary>
    public static string ApplicationVersion => AppEnvironment.IsLocal(Config.Environment) ? Version : $"{Config.Version}-{Config.Environment}";
    public static string AssetsUrl => Config.AssetsUrl;

    /// <summary>Replaces the configuration, for tools and tests.</summary>
    public static void SetConfig(AppConfigData config) => Services.Storage.Add(config);
}
