using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A condition of the race, 40 high.</summary>
public sealed class RaceSettingItemView : UiComponent
{
    private readonly Label _settingName = new() { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink };
    private readonly Label _settingValue = new() { Role = Style.MessageText, Align = Align.MiddleRight };

    public SceneObject Build() => new("setting")
    {
        Place.Size(height: 40), this, new SceneObject("name") { Place.Fill(right: 120), _settingName, new Localized() },
        new SceneObject("value") { Place.At(0, 0, 110, 40, Align.TopRight), _settingValue, new Localized() },
    };

    public void Repaint(RaceSettingsItemModel setting)
    {
        _settingName.Localize(setting.ParameterNameKey);
        _settingValue.Localize(setting.ValueKey);
    }
}
