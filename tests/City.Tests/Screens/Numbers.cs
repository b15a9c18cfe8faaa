using System.Globalization;
using System.Text.RegularExpressions;
using Vantra.Ui;
using UiScreens = QVX.UI.Screens;

namespace QVX.Evenings;

/// <summary>What somebody reads on his pages: prices are among it.</summary>
internal static partial class Numbers
{
    public static void Read(Deed deed)
    {
        foreach (var screen in UiScreens.Stack.Where(static screen => screen.IsActive))
            foreach (var text in screen.Object.GetAllBelow<Label>().Select(static label => label.Text)
                .Concat(screen.Object.GetAllBelow<Control>().OfType<IHasText>().Select(static control => control.Text)).Concat(screen.Object.GetAllBelow<Button>().Select(static button => button.EndText)))
                foreach (Match number in Number().Matches(text ?? ""))
                    deed.Read.Add(decimal.Parse(string.Concat(number.Value.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture));
    }

    /// <summary>What goes was read as a price, and once for each press. A box may hold a part of its own.</summary>
    public static bool Explain(Entry[] changes, IEnumerable<Deed> deeds)
    {
        var done = deeds.ToArray();
        var (read, presses) = (done.SelectMany(static deed => deed.Read).ToHashSet(), done.Sum(static deed => Math.Max(1, deed.Presses)));
        var hasBox = Array.Exists(changes, static change => change.From > 0);
        return Array.TrueForAll(changes, change => change.To >= 0 || IsRaced(change.Thing) || IsSum(-change.To, Math.Min(presses, 3)) || hasBox && read.Any(price => price > -change.To));

        // A race may end when he does nothing.
        static bool IsRaced(string thing) => thing.StartsWith(Ledger.Wear, StringComparison.Ordinal) || thing.StartsWith("points_", StringComparison.Ordinal);
        bool IsSum(decimal amount, int prices) => prices > 0 && (read.Contains(amount) || read.Any(price => price > 0 && price < amount && IsSum(amount - price, prices - 1)));
    }

    [GeneratedRegex(@"\d+(\D\d{3}(?!\d))*")]
    private static partial Regex Number();
}
