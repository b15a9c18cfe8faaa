using Vantra;
using Vantra.Ui;

namespace QVX.UI.Language;

public sealed class SelectLanguageItem : UiComponent
{
    /// <summary>Marks the applied language while another one is previewed.</summary>
    private readonly SceneObject _inUse = new("in use", active: false)
    {
        Place.At(32, 0, 240, 32, Align.MiddleRight), new Label { Role = Style.Detail, Color = Style.SecondText, Align = Align.MiddleRight }, new Localized("lbl_settings_in_use"),
    };

    public Toggle Toggle { get; } = new() { Shape = ToggleShape.Button, Role = Style.Row };
    public Label Language { get; } = new() { Role = Style.RowTitle };

    public SceneObject Build(RectTransform place, ToggleGroup group)
    {
        Toggle.Group = group;
        Toggle.ShownOn = new("tick", active: false) { Place.At(32, 0, 36, 36, Align.MiddleRight), new Image { Sprite = Icon.Check, Color = Style.Go } };
        return new("language") { place, this, Toggle, new SceneObject("name") { Place.Fill(left: 32, right: 84), Language }, _inUse, Toggle.ShownOn };
    }

    public void Select(bool selected) => Toggle.SetSilently(selected);

    public void SetAction(Action onSelect) => Toggle.SetAction(isOn =>
    {
        if (isOn) onSelect();
    });

    public void SetInUse(bool isInUse) => _inUse.SetActive(isInUse);
    public void Repaint(string language) => Language.Text = language;
}
