using System.Globalization;
using System.Text.RegularExpressions;
using Vantra.Ui;
using UiScreens = QVX.UI.Screens;

namespace QVX.Simulation;

/// <summary>What somebody reads on his pages: prices are among it.</summary>
internal static partial class Numbers
{
    public static void Read(Deed action)
    {
        foreach (var screen in UiScreens.Stack.Where(static screen => screen.IsActive))
            foreach (var text in screen.Object.GetAllBelow<Label>().Select(static label => label.Text)
                .Concat(screen.Object.GetAllBelow<Control>().OfType<IHasText>().Select(static control => control.Text)).Concat(screen.Object.GetAllBelow<Button>().Select(static button => button.EndText)))
                foreach (Match number in Number().Matches(text ?? ""))
                    action.Read.Add(decimal.Parse(string.Concat(number.Value.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture));
    }

    /// <summary>What goes was read as a price, and once for each press. A box may hold a part of its own.</summary>
    public static bool Explain(Entry[] changes, IEnumerable<Deed> actions)
    {
        var done = actions.ToArray();
        var (read, presses) = (done.SelectMany(static action => action.Read).ToHashSet(), done.Sum(static action => Math.Max(1, action.Presses)));
        var hasBox = Array.Exists(changes, static change => change.Min > 0);
        return Array.TrueForAll(changes, change => change.Max >= 0 || IsRaced(change.Item) || IsSum(-change.Max, Math.Min(presses, 3)) || hasBox && read.Any(price => price > -change.Max));

        // A race may end when he does nothing.
        static bool IsRaced(string item) => item.StartsWith(Ledger.Wear, StringComparison.Ordinal) || item.StartsWith("points_", StringComparison.Ordinal);
        bool IsSum(decimal amount, int prices) => prices > 0 && (read.Contains(amount) || read.Any(price => price > 0 && price < amount && IsSum(amount - price, prices - 1)));
    }

    [GeneratedRegex(@"\d+(\D\d{3}(?!\d))*")]
    private static partial Regex Number();
}
