using Vantra;
using Vantra.Ui;

namespace UI.ScreensSystem.SettingsScreen;

/// <summary>A system of units that can be chosen.</summary>
public sealed class SelectUnitSystemItem : UiComponent
{
    public Toggle Toggle { get; } = new();

    public SceneObject Build(ToggleGroup group, string unitSystemName, string detail)
    {
        Toggle.Group = group;
        var row = QVX.UI.ListRows.Choice(Place.Size(0, 104), unitSystemName, detail, Toggle);
        row.Add(this);
        return row;
    }

    public void Select(bool selected) => Toggle.SetSilently(selected);

    public SelectUnitSystemItem SetAction(Action onSelect)
    {
        Toggle.SetAction(isOn =>
        {
            if (isOn) onSelect();
        });
        return this;
    }
}
