namespace QVX.Evenings;

/// <summary>What somebody remembers who wants to see everything: where each thing that he has pressed led.</summary>
internal sealed class Map
{
    /// <summary>Each page with what can be pressed there. Null is what he has not tried.</summary>
    private readonly Dictionary<string, Dictionary<string, string?>> _pages = [];

    /// <summary>Where things of that name led last. Many stand on all pages.</summary>
    private readonly Dictionary<string, string> _ways = [];
    private string? _page, _pressed;

    /// <summary>Those that lead soonest to something untried, and rather to a page on which he has tried little.</summary>
    public T[] FindNewest<T>(IReadOnlyCollection<T> controls, Func<T, string> name)
    {
        var seen = controls.Select(name).ToHashSet();
        var known = _pages.GetValueOrDefault(Page.Name);
        var here = _pages[Page.Name] = seen.ToDictionary(static control => control, control => known?.GetValueOrDefault(control) ?? _ways.GetValueOrDefault(control));
        var far = Measure();
        return [.. controls.GroupBy(control => here[name(control)] is { } next ? far.GetValueOrDefault(next, int.MaxValue) : CountTried(here)).MinBy(static group => group.Key)!];
    }

    public void Press(string name) => (_page, _pressed) = (Page.Name, name);

    /// <summary>The page stands still.</summary>
    public void Arrive()
    {
        if (_pressed is not null) _ways[_pressed] = _pages[_page!][_pressed] = Page.Name;
        _pressed = null;
    }

    /// <returns>How far something untried is from each page. One that he knows well is farther away.</returns>
    private Dictionary<string, int> Measure()
    {
        var far = _pages.Where(static page => page.Value.ContainsValue(null)).ToDictionary(static page => page.Key, static page => CountTried(page.Value) + 1);
        for (var isShorter = true; isShorter;)
        {
            isShorter = false;
            foreach (var (page, controls) in _pages)
            {
                var way = controls.Values.Min(next => next is null ? int.MaxValue : far.GetValueOrDefault(next, int.MaxValue - 1) + 1);
                if (way >= far.GetValueOrDefault(page, int.MaxValue)) continue;
                (far[page], isShorter) = (way, true);
            }
        }
        return far;
    }

    private static int CountTried(Dictionary<string, string?> page) => page.Count(static control => control.Value is not null);
}
