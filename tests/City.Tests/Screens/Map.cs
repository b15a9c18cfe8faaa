using UiScreens = QVX.UI.Screens;

namespace QVX.Evenings;

/// <summary>What somebody remembers who wants to see everything: where each press led, and how often he was there.</summary>
internal sealed class Map
{
    private const int Boring = 24;

    private readonly Dictionary<string, string> _ways = [];
    private readonly Dictionary<string, int> _visits = [];
    private string? _pressed;

    /// <summary>He has seen enough of the page. At home there is no way back.</summary>
    public bool IsBored(Random luck) => UiScreens.Count > 1 && luck.Next(2 * Boring) < Math.Min(_visits.GetValueOrDefault(Page.Name), Boring);

    /// <summary>Untried ones first, then those that lead to where he was least.</summary>
    public T[] FindNewest<T>(IEnumerable<T> controls, Func<T, string> name) =>
        [.. controls.GroupBy(control => _ways.TryGetValue(Kind(name(control)), out var page) ? _visits[page] : 0).OrderBy(static group => group.Key).Take(1).SelectMany(static group => group)];

    public void Press(string name) => _pressed = Kind(name);

    /// <summary>The page stands still.</summary>
    public void Arrive()
    {
        _visits[Page.Name] = _visits.GetValueOrDefault(Page.Name) + 1;
        if (_pressed is not null) _ways[_pressed] = Page.Name;
        _pressed = null;
    }

    /// <summary>Whatever figures stand on it now.</summary>
    private static string Kind(string name) => $"{Page.Name} {string.Concat(name.Where(static sign => !char.IsAsciiDigit(sign)))}";
}
