using Vantra;

namespace QVX.UI;

/// <summary>Colours for levels from low to high, such as rarities. Values outside the range use the nearest colour.</summary>
public static class TierColors
{
    private static readonly Color[]
        Rarities = Colors("#9FB0C6", "#4FA8FF", "#B98CFF", "#FFB52E", "#FF5FA8"),
        CarClasses = Colors("#8FA3BC", "#37D6B4", "#5BA7FF", "#C08BFF", "#FF7A45"),
        Divisions = Colors("#D9966A", "#B9C6D6", "#FFC845", "#6FE3E1", "#FF5FA8");

    /// <param name="marks">1 (common) to 5 (one-off).</param>
    public static Color Rarity(int marks) => At(Rarities, marks - 1);

    /// <param name="index">0 (D) to 4 (S).</param>
    public static Color CarClass(int index) => At(CarClasses, index);

    /// <param name="index">0 (bronze) to 4 (champion).</param>
    public static Color Division(int index) => At(Divisions, index);

    private static Color At(Color[] ladder, int index) => ladder[Math.Clamp(index, 0, ladder.Length - 1)];
    private static Color[] Colors(params string[] hex) => Array.ConvertAll(hex, Color.Parse);
}
