using System.Globalization;
using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The settings of a kind of sound: on or off, and a volume from 0 to 100.</summary>
public sealed class VolumeRow : UiComponent
{
    public Toggle Toggle { get; } = new();
    public Slider Slider { get; } = new() { Maximum = 100, HasWholeSteps = true, Step = 5 };
    public Label Value { get; } = new();

    /// <param name="onChange">Gets the volume from 0 to 1.</param>
    public SceneObject Build(string key, string detailKey, Action<bool> onMute, Action<float> onChange)
    {
        Slider.SetAction(_ =>
        {
            onChange(Slider.Share);
            ShowValue();
        });
        var row = ListRows.Volume(Place.Size(0, 196), key, detailKey, Toggle.AddClick(onMute), Slider, Value);
        row.Add(this);
        return row;
    }

    public void Repaint(bool isEnabled, float volume)
    {
        Toggle.SetSilently(isEnabled);
        Slider.SetSilently(volume * Slider.Maximum);
        Slider.IsInteractable = isEnabled;
        ShowValue();
    }

    private void ShowValue()
    {
        Value.Text = Slider.Value.ToString(CultureInfo.InvariantCulture);
        Value.OwnColor = Slider.IsInteractable ? Style.Text : Style.QuietText;
    }
}

/// <summary>A level of graphics quality that can be chosen.</summary>
public sealed class QualityRow(QualityLevel level) : UiComponent
{
    private readonly string _key = level switch { QualityLevel.Low => "lbl_settings_low", QualityLevel.Medium => "lbl_settings_medium", _ => "lbl_settings_high" };
    private readonly Toggle _toggle = new() { Shape = ToggleShape.Button, Role = Style.Row };
    private readonly SceneObject _detectedNote = new("of this machine")
    {
        Place.Across(26, 36, 190, 84), new Label { Role = Style.Detail, Color = Style.Good, Align = Align.MiddleRight, Fit = TextFit.Shrink }, new Localized("lbl_settings_chosen"),
    };

    public SceneObject Build(ToggleGroup group, Action<bool> onSelect)
    {
        _toggle.Group = group;
        _toggle.ShownOn = new("tick", active: false) { Place.At(32, 0, 36, 36, Align.MiddleRight), new Image { Sprite = Icon.Check, Color = Style.Go } };
        return new(_key)
        {
            Place.Size(0, 120), this, _toggle.AddClick(onSelect),
            new SceneObject("title") { Place.Across(24, 40, 32, 84), new Label { Role = Style.RowTitle }, new Localized(_key) },
            new SceneObject("detail")
            {
                Place.Across(64, 32, 32, 84), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized(_key + "_desc"),
            },
            _detectedNote, _toggle.ShownOn,
        };
    }

    /// <param name="isDetected">Whether the game has detected the level that suits the machine, instead of the player choosing one.</param>
    public void Repaint(QualityLevel chosen, bool isDetected)
    {
        _toggle.SetSilently(level == chosen);
        _detectedNote.SetActive(level == chosen && isDetected);
    }
}

public sealed class SettingsControlView : UiComponent
{
    private readonly Toggle _throttle = new();

    public SceneObject Init(SettingsScreenPresenter presenter)
    {
        var control = presenter.Model.Control;
        var row = ListRows.Switch(Place.Size(0, 136), "lbl_settings_slide", "lbl_settings_slide_desc", _throttle.AddClick(control.HandleThrottleSwitchToggle));
        row.Add(this);
        return row;
    }

    protected override void OnWake() => _throttle.SetSilently(Services.Settings.IsThrottleSwitchSlide);
}
