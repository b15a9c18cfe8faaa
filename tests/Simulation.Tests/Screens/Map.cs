using Thing = (string Name, int Twin);

namespace QVX.Simulation;

/// <summary>What somebody remembers who wants to see everything: where each thing that he has pressed led.</summary>
internal sealed class Map
{
    /// <summary>Each page with what can be pressed there. Null is what he has not tried.</summary>
    private readonly Dictionary<string, Dictionary<Thing, string?>> _pages = [];

    /// <summary>Where what is called so led last. Much stands on all pages.</summary>
    private readonly Dictionary<Thing, string> _lastDestinations = [];
    private Thing? _pressed;
    private string _page = "";

    /// <summary>Those that lead soonest to something untried.</summary>
    public T[] FindNewest<T>(IReadOnlyCollection<T> controls, Func<T, Thing> name)
    {
        var known = _pages.GetValueOrDefault(Page.Name);
        var here = _pages[Page.Name] = controls.Select(name).Distinct().ToDictionary(static target => target, target => known?.GetValueOrDefault(target) ?? _lastDestinations.GetValueOrDefault(target));
        var distances = MeasureDistances();
        return [.. controls.GroupBy(control => here[name(control)] is { } next ? distances.GetValueOrDefault(next, int.MaxValue) : GetCost(here, name(control))).MinBy(static group => group.Key)!];
    }

    public void Press(Thing target) => (_page, _pressed) = (Page.Name, target);

    /// <summary>The page stands still.</summary>
    public void Arrive()
    {
        if (_pressed is { } target) _lastDestinations[target] = _pages[_page][target] = Page.Name;
        _pressed = null;
    }

    /// <returns>How far something untried is from each page.</returns>
    private Dictionary<string, int> MeasureDistances()
    {
        var distances = _pages.Where(static page => page.Value.ContainsValue(null))
            .ToDictionary(static page => page.Key, static page => page.Value.Where(static target => target.Value is null).Min(target => GetCost(page.Value, target.Key)) + 1);
        for (var isShorter = true; isShorter;)
        {
            isShorter = false;
            foreach (var (page, targets) in _pages)
            {
                var distance = targets.Values.Min(next => next is null ? int.MaxValue : distances.GetValueOrDefault(next, int.MaxValue - 1) + 1);
                if (distance >= distances.GetValueOrDefault(page, int.MaxValue)) continue;
                (distances[page], isShorter) = (distance, true);
            }
        }
        return distances;
    }

    /// <summary>What is untried lies farther away on a page that he knows well, and behind others of its kind.</summary>
    private static int GetCost(Dictionary<Thing, string?> page, Thing target) => page.Values.Count(static next => next is not null) + 2 * target.Twin;
}
