using System.Globalization;
using System.Text.RegularExpressions;
using Vantra.Ui;
using UiScreens = QVX.UI.Screens;

namespace QVX.Simulation;

/// <summary>The numbers that a player reads on the pages. Prices are among them.</summary>
internal static partial class PageNumbers
{
    public static void Read(PlayerAction action)
    {
        foreach (var screen in UiScreens.Stack.Where(static screen => screen.IsActive))
            foreach (var text in screen.Object.GetAllBelow<Label>().Select(static label => label.Text)
                .Concat(screen.Object.GetAllBelow<Control>().OfType<IHasText>().Select(static control => control.Text)).Concat(screen.Object.GetAllBelow<Button>().Select(static button => button.EndText)))
                foreach (Match number in Number().Matches(text ?? ""))
                    action.SeenNumbers.Add(decimal.Parse(string.Concat(number.Value.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture));
    }

    /// <summary>Whether all remaining changes are losses that had been shown as a price, once at most for each press.</summary>
    public static bool Explain(Entry[] changes, IEnumerable<PlayerAction> actions)
    {
        var done = actions.ToArray();
        // Some prices fall with time, and may be one lower when the player pays than when they were read.
        var (read, presses) = (done.SelectMany(static action => action.SeenNumbers).SelectMany(static number => (decimal[])[number, number - 1]).ToHashSet(), done.Sum(static action => Math.Max(1, action.Presses.Count)));
        return Array.TrueForAll(changes, change => change.CanBeZero || change.To < 0 && IsSum(-change.To, -change.From, Math.Min(presses, 3)));

        bool IsSum(decimal least, decimal most, int prices) =>
            prices > 0 && read.Any(price => price > 0 && price <= most && (price >= least || IsSum(least - price, most - price, prices - 1)));
    }

    [GeneratedRegex(@"\d+(\D\d{3}(?!\d))*")]
    private static partial Regex Number();
}
