using System.Numerics;

namespace Vantra.Ui;

public enum ToggleRule
{
    /// <summary>Exactly one is on.</summary>
    One,

    /// <summary>One or none; a click on the one that is on switches it off.</summary>
    AnyOrNone,

    /// <summary>One or none, but only code can switch off the last one.</summary>
    NoneByCode,
}

/// <summary>A group of toggles of which at most one is on.</summary>
public sealed class ToggleGroup : UiComponent
{
    private readonly List<Toggle> _toggles = [];
    private Toggle? _lastOn; // possibly before the others woke

    /// <summary>May change and change back while a screen is updated: it is only applied when a toggle changes.</summary>
    [Authored] public ToggleRule Rule { get; set; }

    /// <summary>The toggle that is on.</summary>
    public Toggle? Chosen => _toggles.Find(toggle => toggle.IsOn);

    /// <summary>Switches on and selects the next or previous toggle in reading order, wrapping around at the ends.</summary>
    public void Step(int by)
    {
        List<Toggle> shown = [.. _toggles.Where(static toggle => toggle.IsUsable).OrderByDescending(static toggle => Corner(toggle).Y).ThenBy(static toggle => Corner(toggle).X)];
        if (shown.Count == 0) return;
        var next = shown[(shown.FindIndex(static toggle => toggle.IsOn) + by + shown.Count) % shown.Count];
        next.IsOn = true;
        UserInterface.Current.Select(next);

        static Vector3 Corner(Toggle toggle) => toggle.Rect.ToWorldPoint(default);
    }

    internal void Add(Toggle toggle)
    {
        if (_toggles.Contains(toggle)) return;
        if (toggle.IsOn && _lastOn != toggle && _lastOn.Exists() && _lastOn.IsOn) toggle.IsOn = false;
        _toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    /// <summary>Whether the rule forbids switching this toggle off.</summary>
    internal bool Needs(Toggle toggle) =>
        Rule == ToggleRule.One && _toggles.Contains(toggle) && !_toggles.Exists(other => other != toggle && other.IsOn);

    internal void SwitchOffOthers(Toggle switchedOn, bool isSilent)
    {
        _lastOn = switchedOn;
        foreach (var toggle in _toggles.ToArray())
        {
            if (toggle == switchedOn || !toggle.IsOn) continue;
            if (isSilent) toggle.SetSilently(false);
            else toggle.IsOn = false;
        }
    }
}
