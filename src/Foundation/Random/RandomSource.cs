namespace QVX.Cloud.Shared.Utilities;

/// <summary>
/// Unseeded random numbers and ids. A program that needs reproducible runs sets its own
/// generators before the first use; from then on only one thread may use them.
/// </summary>
public static class RandomSource
{
    /// <summary>The random generator for general use. The default is thread-safe.</summary>
    public static Random Shared { get; set; } = Random.Shared;

    /// <summary>Creates ids. They must be unguessable, because some of them give access to a player's game.</summary>
    public static Func<Guid> CreateGuid { get; set; } = Guid.NewGuid;

    public static string NewId() => CreateGuid().ToString();
}
