using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The panel of a service: its duration, the condition before and after, the price if any, and the button.</summary>
public abstract class ServicePanelView : UiComponent
{
    private readonly Label _time = new() { Role = Style.MessageText, Color = Style.SecondText };
    private readonly SceneObject _clock = new("clock") { Place.Size(26, 26), new Image { Sprite = Icon.Clock, Color = Style.SecondText } };
    private readonly Label _change = new() { Role = Style.PanelFigure, Align = Align.MiddleRight };
    private readonly ProgressBar _bar = new();

    public Button RepairButton { get; } = new() { RestsAtFirst = true };
    public SceneObject Waiting { get; } = new("waiting", active: false) { new LoadingIndicator() };

    /// <param name="isAvailable">False if it would restore nothing or cannot be paid.</param>
    /// <param name="isMain">Whether this is the recommended service.</param>
    protected void Show(DurabilityScreenModel model, MaintenanceType type, TimeSpan duration, bool isAvailable, bool isMain)
    {
        var (from, to) = (model.Percent, DurabilityStatesSo.ToPercent(Services.Balance.GetMaintenanceForType(type).RestoreToPercentage));
        var isUseless = to <= from;
        _clock.SetActive(!isUseless);
        _change.Object.SetActive(!isUseless);
        if (isUseless) _time.Localize("lbl_service_upto", Amounts.FormatPercent(to));
        else _time.Localize("{0}", JobTime.Format(duration));
        _time.Rect.SetSize(0, isUseless ? 380 : 150);
        _change.Text = $"<color=second><size=75%>{Amounts.FormatPercent(from)} →</size></color> {Amounts.FormatPercent(to)}";
        (_bar.Value, _bar.Gain, _bar.Color) = (from / 100f, isUseless ? 0 : to / 100f, WidgetVisualState.ColorOf(from));
        RepairButton.Role = isMain ? Style.Primary : Style.Secondary;
        RepairButton.IsInteractable = isAvailable && !model.IsWaiting;
        Waiting.SetActive(model.IsWaiting && isMain);
    }

    protected SceneObject Build(RectTransform place, string title, SceneObject? price, string action, RectTransform buttonPlace)
    {
        var panel = new SceneObject(title)
        {
            place, this, new Panel(),
            new SceneObject("title") { Place.At(28, 24, 380, 48), new Label { Role = Style.CardName, Fit = TextFit.Shrink }, new Localized(title) },
            new SceneObject("time") { Place.At(28, 76, 200, 44), new Row { Spacing = 12 }, _clock, new SceneObject("text") { _time, new Localized() } },
            new SceneObject("change") { Place.At(208, 76, 200, 44), _change },
            new SceneObject("bar") { Place.At(28, 138, 380, 10), _bar },
            new SceneObject("repair") { buttonPlace, RepairButton, new Localized(action), Waiting },
        };
        if (price is not null) panel.Add(price);
        return panel;
    }
}
