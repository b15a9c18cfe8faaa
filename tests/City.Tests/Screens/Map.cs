using Thing = (string Name, int Twin);

namespace QVX.Evenings;

/// <summary>What somebody remembers who wants to see everything: where each thing that he has pressed led.</summary>
internal sealed class Map
{
    /// <summary>Each page with what can be pressed there. Null is what he has not tried.</summary>
    private readonly Dictionary<string, Dictionary<Thing, string?>> _pages = [];

    /// <summary>Where what is called so led last. Much stands on all pages.</summary>
    private readonly Dictionary<Thing, string> _ways = [];
    private Thing? _pressed;
    private string _page = "";

    /// <summary>Those that lead soonest to something untried.</summary>
    public T[] FindNewest<T>(IReadOnlyCollection<T> controls, Func<T, Thing> name)
    {
        var known = _pages.GetValueOrDefault(Page.Name);
        var here = _pages[Page.Name] = controls.Select(name).Distinct().ToDictionary(static thing => thing, thing => known?.GetValueOrDefault(thing) ?? _ways.GetValueOrDefault(thing));
        var far = Measure();
        return [.. controls.GroupBy(control => here[name(control)] is { } next ? far.GetValueOrDefault(next, int.MaxValue) : Weigh(here, name(control))).MinBy(static group => group.Key)!];
    }

    public void Press(Thing thing) => (_page, _pressed) = (Page.Name, thing);

    /// <summary>The page stands still.</summary>
    public void Arrive()
    {
        if (_pressed is { } thing) _ways[thing] = _pages[_page][thing] = Page.Name;
        _pressed = null;
    }

    /// <returns>How far something untried is from each page.</returns>
    private Dictionary<string, int> Measure()
    {
        var far = _pages.Where(static page => page.Value.ContainsValue(null))
            .ToDictionary(static page => page.Key, static page => page.Value.Where(static thing => thing.Value is null).Min(thing => Weigh(page.Value, thing.Key)) + 1);
        for (var isShorter = true; isShorter;)
        {
            isShorter = false;
            foreach (var (page, things) in _pages)
            {
                var way = things.Values.Min(next => next is null ? int.MaxValue : far.GetValueOrDefault(next, int.MaxValue - 1) + 1);
                if (way >= far.GetValueOrDefault(page, int.MaxValue)) continue;
                (far[page], isShorter) = (way, true);
            }
        }
        return far;
    }

    /// <summary>What is untried lies farther away on a page that he knows well, and behind others of its kind.</summary>
    private static int Weigh(Dictionary<Thing, string?> page, Thing thing) => page.Values.Count(static next => next is not null) + 2 * thing.Twin;
}
