namespace QVX.Cloud.Shared.Utilities;

/// <summary>
/// Chance that no seed stands behind. A program that wants its runs to repeat puts its own dice here, before anybody has thrown any;
/// only one thread may throw them then.
/// </summary>
public static class Dice
{
    /// <summary>Any thread may use it.</summary>
    public static Random Shared { get; set; } = Random.Shared;

    /// <summary>Ids that nobody can guess: some of them open a player's game.</summary>
    public static Func<Guid> Ids { get; set; } = Guid.NewGuid;

    public static string NewId() => Ids().ToString();
}
