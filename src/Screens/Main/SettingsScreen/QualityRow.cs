using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How much the picture may ask of the machine.</summary>
public sealed class QualityRow : UiComponent
{
    private static readonly string[] Keys = ["lbl_settings_low", "lbl_settings_medium", "lbl_settings_high"];

    [Authored] public QualityLevel Level { get; set; }
    [Authored] public Toggle Toggle { get; private set; } = null!;
    [Authored] public Label Detail { get; private set; } = null!;

    private string Key => Keys[(int)Level];

    public SceneObject Build(RectTransform place, ToggleGroup group)
    {
        Toggle = new() { Group = group, Shape = ToggleShape.Button, Role = Style.Row };
        Detail = new() { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink };
        Toggle.ShownOn = new("tick", active: false) { Place.At(32, 0, 36, 36, Align.MiddleRight), new Image { Sprite = Icon.Check, Color = Style.Go } };
        return new(Key)
        {
            place, this, Toggle,
            new SceneObject("title") { Place.Across(24, 40, 32, 84), new Label { Role = Style.RowTitle }, new Localized(Key) },
            new SceneObject("detail") { Place.Across(64, 32, 32, 84), Detail }, Toggle.ShownOn,
        };
    }

    /// <param name="isOfMachine">The chosen one was found by the game.</param>
    public void Repaint(bool isChosen, bool isOfMachine)
    {
        Toggle.SetSilently(isChosen);
        var detail = (Key + "_desc").Localize();
        Detail.Text = isChosen && isOfMachine ? $"{detail} {"lbl_settings_chosen".Localize()}" : detail;
    }
}
