namespace QVX.Careers;

/// <summary>Somebody who plays: how well he drives, and how often.</summary>
/// <param name="LastingMistakes">What he never unlearns, in a beginner's mistakes; 0 is the average driver, below it are better ones.</param>
/// <param name="Learning">Races after which about a third is left of what he can unlearn.</param>
/// <param name="LeastChance">He races the next rival when he thinks that he wins as often as this; until then he earns money elsewhere.</param>
/// <param name="Saves">He waits until he can pay the part that is worth its money most, and buys no other.</param>
internal sealed record Person(string Name, double LastingMistakes, int Learning, int RacesADay, double LeastChance = .4, bool Saves = false)
{
    public static readonly Person[] All =
    [
        .. from races in new[] { 3, 20 }
           from person in new[] { new Person("gifted", -.1, 15, races), new Person("average", 0, 40, races), new Person("slow", .33, 40, races) }
           select person,
        new Person("average", 0, 40, 1),
        new Person("careful", .33, 40, 20, LeastChance: .75, Saves: true), // stands before rivals longest
    ];

    /// <summary>1 in the first race.</summary>
    public double GetMistakes(int races) => LastingMistakes + (1 - LastingMistakes) * Math.Exp(-(double)races / Learning);
}
