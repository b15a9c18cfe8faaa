using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A kind of sound that can be off, or on with a volume from 0 to 100.</summary>
public sealed class VolumeRow : UiComponent
{
    [Authored] public Toggle Toggle { get; private set; } = null!;
    [Authored] public Slider Slider { get; private set; } = null!;
    [Authored] public Label Value { get; private set; } = null!;

    public SceneObject Build(RectTransform place, string key, string detailKey)
    {
        (Toggle, Slider, Value) = (new(), new() { Maximum = 100, HasWholeSteps = true, Step = 5 }, new());
        var row = ListRows.Volume(place, key, detailKey, Toggle, Slider, Value);
        row.Add(this);
        return row;
    }

    /// <param name="onChange">Gets the volume from 0 to 1.</param>
    public void Init(Action<bool> onMute, Action<float> onChange)
    {
        Toggle.SetAction(onMute);
        Slider.SetAction(_ =>
        {
            onChange(Slider.Share);
            ShowValue();
        });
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
