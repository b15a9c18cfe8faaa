namespace Vantra.Ui;

public enum ToggleRule
{
    /// <summary>Exactly one is on.</summary>
    One,

    /// <summary>One or none; a click puts out the one that is on.</summary>
    AnyOrNone,

    /// <summary>One or none, but only code puts the last one out.</summary>
    NoneByCode,
}

/// <summary>Toggles of which one at most is on.</summary>
public sealed class ToggleGroup : UiComponent
{
    private readonly List<Toggle> _toggles = [];
    private Toggle? _lastLit; // perhaps before the others woke

    /// <summary>May change and change back while a screen repaints; nothing is corrected until a toggle changes.</summary>
    [Authored] public ToggleRule Rule { get; set; }

    /// <summary>The one that is on.</summary>
    public Toggle? Chosen => _toggles.Find(toggle => toggle.IsOn);

    internal void Add(Toggle toggle)
    {
        if (_toggles.Contains(toggle)) return;
        if (toggle.IsOn && _lastLit != toggle && _lastLit.Exists() && _lastLit.IsOn) toggle.IsOn = false;
        _toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    /// <summary>Whether the group may not be left without this one.</summary>
    internal bool Needs(Toggle toggle) =>
        Rule == ToggleRule.One && _toggles.Contains(toggle) && !_toggles.Exists(other => other != toggle && other.IsOn);

    internal void PutOutOthers(Toggle lit, bool isSilent)
    {
        _lastLit = lit;
        foreach (var toggle in _toggles.ToArray())
        {
            if (toggle == lit || !toggle.IsOn) continue;
            if (isSilent) toggle.SetSilently(false);
            else toggle.IsOn = false;
        }
    }
}
