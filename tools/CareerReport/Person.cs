namespace QVX.Careers;

/// <summary>Somebody who plays: how well he drives, and how often.</summary>
/// <param name="LastingMistakes">What he never unlearns, in a beginner's mistakes; 0 is the average driver, below it are better ones.</param>
/// <param name="Learning">Races after which about a third is left of what he can unlearn.</param>
internal sealed record Person(string Name, double LastingMistakes, int Learning, int RacesADay)
{
    public static readonly Person[] All =
    [
        .. from races in new[] { 3, 20 }
           from person in new[] { new Person("gifted", -.1, 15, races), new Person("average", 0, 40, races), new Person("slow", .33, 40, races) }
           select person,
        new Person("average", 0, 40, 1),
    ];

    /// <summary>1 in the first race.</summary>
    public double GetMistakes(int races) => LastingMistakes + (1 - LastingMistakes) * Math.Exp(-(double)races / Learning);
}
