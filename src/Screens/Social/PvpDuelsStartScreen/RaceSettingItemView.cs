using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A fact of the race, 40 high.</summary>
public sealed class RaceSettingItemView : UiComponent
{
    [Authored] public Label SettingName { get; private set; } = null!;
    [Authored] public Label SettingValue { get; private set; } = null!;

    public SceneObject Build()
    {
        (SettingName, SettingValue) = (new() { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink },
            new() { Role = Style.MessageText, Align = Align.MiddleRight });
        return new("setting")
        {
            Place.Size(height: 40), this, new SceneObject("name") { Place.Fill(right: 120), SettingName, new Localized() },
            new SceneObject("value") { Place.At(0, 0, 110, 40, Align.TopRight), SettingValue, new Localized() },
        };
    }

    public void Repaint(RaceSettingsItemModel setting)
    {
        SettingName.Localize(setting.ParameterNameKey);
        SettingValue.Localize(setting.ValueKey);
    }
}
