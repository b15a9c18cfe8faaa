namespace QVX.Careers;

/// <summary>A kind of player: how well they drive, and how often they play.</summary>
/// <param name="LastingMistakes">Mistakes that are never unlearned, as a share of a beginner's; 0 is an average driver, better ones are below 0.</param>
/// <param name="Learning">After this many races, about a third of the other mistakes is left.</param>
/// <param name="LeastChance">The estimated chance of winning at which the player takes on the next rival. Until then, they earn money in other races.</param>
/// <param name="Saves">Whether the player saves for the upgrade that is best value for money, and buys no other.</param>
internal sealed record PlayerType(string Name, double LastingMistakes, int Learning, int RacesADay, double LeastChance = .4, bool Saves = false)
{
    public static readonly PlayerType[] All =
    [
        .. from races in new[] { 3, 20 }
           from person in new[] { new PlayerType("gifted", -.1, 15, races), new PlayerType("average", 0, 40, races), new PlayerType("slow", .33, 40, races) }
           select person,
        new PlayerType("average", 0, 40, 1),
        new PlayerType("careful", .33, 40, 20, LeastChance: .75, Saves: true), // takes longest to face the next rival
    ];

    /// <summary>Returns the share of a beginner's mistakes; 1 in the first race.</summary>
    public double GetMistakes(int races) => LastingMistakes + (1 - LastingMistakes) * Math.Exp(-(double)races / Learning);
}
