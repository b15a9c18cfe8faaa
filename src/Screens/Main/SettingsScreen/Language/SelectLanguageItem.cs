using Vantra;
using Vantra.Ui;

namespace QVX.UI.Language;

public sealed class SelectLanguageItem : UiComponent
{
    [Authored] public Toggle Toggle { get; private set; } = null!;
    [Authored] public Label Language { get; private set; } = null!;

    /// <summary>While another one is only tried.</summary>
    [Authored] public SceneObject InUse { get; private set; } = null!;

    public SceneObject Build(RectTransform place, ToggleGroup group)
    {
        Toggle = new() { Group = group, Shape = ToggleShape.Button, Role = Style.Row };
        Language = new() { Role = Style.RowTitle };
        InUse = new("in use", active: false)
        {
            Place.At(32, 0, 240, 32, Align.MiddleRight), new Label { Role = Style.Detail, Color = Style.SecondText, Align = Align.MiddleRight }, new Localized("lbl_settings_in_use"),
        };
        Toggle.ShownOn = new("tick", active: false) { Place.At(32, 0, 36, 36, Align.MiddleRight), new Image { Sprite = Icon.Check, Color = Style.Go } };
        return new("language") { place, this, Toggle, new SceneObject("name") { Place.Fill(left: 32, right: 84), Language }, InUse, Toggle.ShownOn };
    }

    public void Select(bool selected) => Toggle.SetSilently(selected);

    public void SetAction(Action onSelect) => Toggle.Changed += isOn =>
    {
        if (isOn) onSelect();
    };

    public void Repaint(string language) => Language.Text = language;
}
