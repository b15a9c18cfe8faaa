using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How worn a car is, from broken to new.</summary>
public enum DurabilityState
{
    Broken = 0,
    Bad = 1,
    Good = 2,
    Great = 3,
    Full = 4,
}

/// <summary>Which percentages belong to which state.</summary>
/// <param name="States">Bounds included; together they cover 0 to 100.</param>
public sealed record DurabilityStatesSo(params (DurabilityState State, int Least, int Most)[] States)
{
    /// <summary>The ranges for all cars.</summary>
    public static readonly DurabilityStatesSo Default = new(
        (DurabilityState.Broken, 0, 0), (DurabilityState.Bad, 1, 19), (DurabilityState.Good, 20, 49), (DurabilityState.Great, 50, 79), (DurabilityState.Full, 80, 100));

    /// <summary>Returns whole per cent. Compensates for rounding errors of binary fractions, as in 0.29.</summary>
    public static int ToPercent(double share) => (int)(share * 100 + 1e-9);

    public DurabilityState GetState(int durabilityPercent) =>
        Array.Find(States, state => state.Least <= durabilityPercent && durabilityPercent <= state.Most).State;
}

/// <summary>The text colour of a state.</summary>
public readonly record struct WidgetVisualState(DurabilityState State, Color TextColor)
{
    private static readonly WidgetVisualState[] All =
    [
        new(DurabilityState.Broken, Style.BadText), new(DurabilityState.Bad, Style.Bad), new(DurabilityState.Good, Style.Wait),
        new(DurabilityState.Great, Style.Text), new(DurabilityState.Full, Style.Good),
    ];

    public static Color ColorOf(int durabilityPercent) => All[(int)DurabilityStatesSo.Default.GetState(durabilityPercent)].TextColor;
}
