namespace QVX.Cloud.Shared;

/// <summary>The back ends by name. Any other name is that of a developer's own.</summary>
public static class AppEnvironment
{
    /// <summary>Inside the game.</summary>
    public const string Local = "local";

    public const string Dev = "dev";
    public const string Testing = "testing";
    public const string ReleaseCandidate = "rc";
    public const string Demo = "demo";
    public const string Production = "production";

    public static string Name(string env) => env.ToLowerInvariant();
    public static string DefineSymbol(string env) => env.ToUpperInvariant();

    public static bool IsLocal(string env) => Name(env) == Local;
    public static bool IsDev(string env) => Name(env) == Dev;
    public static bool IsTesting(string env) => Name(env) == Testing;
    public static bool IsReleaseCandidate(string env) => Name(env) == ReleaseCandidate;
    public static bool IsDemo(string env) => Name(env) == Demo;
    public static bool IsProduction(string env) => Name(env) == Production;
    public static bool IsProductionOrReleaseCandidate(string env) => IsProduction(env) || IsReleaseCandidate(env);

    /// <summary>Whether it is a developer's own. Unlike the others, this is case-sensitive.</summary>
    public static bool IsPersonal(string env) => env is not (Local or Dev or Testing or ReleaseCandidate or Demo or Production);
}

public static class CommonAppConfig
{
    private const string MainDomain = "quarter-to-midnight.example";
    private const string ShortDomain = "qtm.example";

    /// <summary>Returns the domain of an environment's back end.</summary>
    public static string Domain(string envName) =>
        AppEnvironment.IsProductionOrReleaseCandidate(envName) || AppEnvironment.IsDemo(envName) ? MainDomain : ShortDomain;
}
