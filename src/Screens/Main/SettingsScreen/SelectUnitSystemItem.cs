using Vantra;
using Vantra.Ui;

namespace UI.ScreensSystem.SettingsScreen;

/// <summary>A system of units that can be chosen.</summary>
public sealed class SelectUnitSystemItem : UiComponent
{
    [Authored] public Toggle Toggle { get; private set; } = null!;

    public SceneObject Build(RectTransform place, ToggleGroup group, string unitSystemName, string detail)
    {
        Toggle = new() { Group = group };
        var row = QVX.UI.ListRows.Choice(place, unitSystemName, detail, Toggle);
        row.Add(this);
        return row;
    }

    public void Select(bool selected) => Toggle.SetSilently(selected);

    public void SetAction(Action onSelect) => Toggle.SetAction(isOn =>
    {
        if (isOn) onSelect();
    });
}
