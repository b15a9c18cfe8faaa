namespace QVX.Careers;

/// <summary>A strategy for earning money.</summary>
internal enum Strategy
{
    /// <summary>Takes on the next rival, and buys what helps to win.</summary>
    Honest,

    /// <summary>Only duels for stakes, always for everything that the rival has with them.</summary>
    Stakes,

    /// <summary>Repeats the last campaign race that was won.</summary>
    OldRaces,

    /// <summary>Saves for a car of a higher class than the campaign has reached, since its races pay more.</summary>
    Ahead,
}
