namespace QVX.Careers;

/// <summary>How somebody means to come to money.</summary>
internal enum Way
{
    /// <summary>He races what comes next, and buys what helps him there.</summary>
    Honest,

    /// <summary>Nothing but duels for stakes, and each time all that the other has with him.</summary>
    Stakes,

    /// <summary>The last race that he has won, again and again.</summary>
    OldRaces,

    /// <summary>He saves for a car of a class that he has not come to, since its races pay more.</summary>
    Ahead,
}
