using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class SettingsControlView : UiComponent
{
    [Authored] public Toggle ThrottleToggle { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        ThrottleToggle = new();
        var row = ListRows.Switch(place, "lbl_settings_slide", "lbl_settings_slide_desc", ThrottleToggle);
        row.Add(this);
        return row;
    }

    public void Init(SettingsScreenPresenter presenter)
    {
        var control = presenter.Model.Control;
        ThrottleToggle.SetSilently(control.IsThrottleSwitchSlide);
        ThrottleToggle.SetAction(control.HandleThrottleSwitchToggle);
    }
}
