namespace Vantra;

/// <summary>Calls the enabled components that have a callback in one stage, in their order.</summary>
internal sealed class ComponentSteps(Action<Component> callback)
{
    private readonly List<Entry> _entries = [], _newcomers = [];

    private readonly record struct Entry(Component Component, int Order, long EnabledSince)
    {
        /// <summary>False once the component was disabled, even if it was enabled again: then it has a newer entry.</summary>
        public bool IsCurrent => Component.IsRunning && Component.EnabledSince == EnabledSince;
    }

    /// <summary>Calls the component from the next pass on, until it is disabled.</summary>
    public void Add(Component component, int order) => _newcomers.Add(new(component, order, component.EnabledSince));

    public void Run()
    {
        if (_newcomers.Count > 0)
        {
            _entries.AddRange(_newcomers);
            _newcomers.Clear();
            _entries.Sort(static (a, b) =>
                a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.EnabledSince.CompareTo(b.EnabledSince));
        }
        var kept = 0;
        for (var i = 0; i < _entries.Count; i++)
        {
            var entry = _entries[i];
            if (!entry.IsCurrent) continue;
            _entries[kept++] = entry;
            try { callback(entry.Component); }
            catch (Exception e) { Log.Error(e, entry.Component); }
        }
        _entries.RemoveRange(kept, _entries.Count - kept);
    }
}
