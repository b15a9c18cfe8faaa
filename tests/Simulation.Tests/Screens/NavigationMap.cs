using Target = (string Name, int Index);

namespace QVX.Simulation;

/// <summary>Remembers where each control led that the player has pressed, to find those that are still untried.</summary>
internal sealed class NavigationMap
{
    /// <summary>For each page, where its controls lead; null for those that are untried.</summary>
    private readonly Dictionary<string, Dictionary<Target, string?>> _pages = [];

    /// <summary>Where a control of that name last led, on any page: many controls are on all pages.</summary>
    private readonly Dictionary<Target, string> _lastDestinations = [];
    private Target? _pressed;
    private string _page = "";

    /// <summary>Returns the controls that are closest to something untried.</summary>
    public T[] FindClosestToUntried<T>(IReadOnlyCollection<T> controls, Func<T, Target> name)
    {
        var known = _pages.GetValueOrDefault(Page.Name);
        var here = _pages[Page.Name] = controls.Select(name).Distinct().ToDictionary(static target => target, target => known?.GetValueOrDefault(target) ?? _lastDestinations.GetValueOrDefault(target));
        var distances = MeasureDistances();
        return [.. controls.GroupBy(control => here[name(control)] is { } next ? distances.GetValueOrDefault(next, int.MaxValue) : GetCost(here, name(control))).MinBy(static group => group.Key)!];
    }

    /// <summary>Whether a control keeps the player on the current page and its popups, as far as is known.</summary>
    public bool Stays(Target target)
    {
        return IsPopup(Page.Name) || _pages[Page.Name][target] is not { } next || next == Page.Name || IsPopup(next);

        static bool IsPopup(string page) => page.EndsWith("Popup", StringComparison.Ordinal);
    }

    public void Press(Target target) => (_page, _pressed) = (Page.Name, target);

    /// <summary>Records where the last press has led, once the page has settled.</summary>
    public void Arrive()
    {
        if (_pressed is { } target) _lastDestinations[target] = _pages[_page][target] = Page.Name;
        _pressed = null;
    }

    /// <returns>For each page, the distance to the closest untried control.</returns>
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

    /// <summary>Untried controls count as farther away on pages that are well explored, and behind others of the same name.</summary>
    private static int GetCost(Dictionary<Target, string?> page, Target target) => page.Values.Count(static next => next is not null) + 2 * target.Index;
}
