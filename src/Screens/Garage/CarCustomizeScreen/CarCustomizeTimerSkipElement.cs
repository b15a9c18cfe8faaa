using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Replaces the basket while the car is being styled: the remaining time, and the price to finish now.</summary>
public sealed class CarCustomizeTimerSkipElement : UiComponent
{
    public Countdown Time { get; } = new();
    public SkipButton Skip { get; } = new();

    public SceneObject Build(RectTransform place) => new("being styled", active: false)
    {
        place, this, new Panel(),
        new SceneObject("caption") { Place.At(28, 24, 230, 36), new Label { Role = Style.PanelCaption, Color = Style.Wait, Fit = TextFit.Shrink }, new Localized("lbl_garage_styled") },
        Time.Build(Place.At(268, 20, 140, 44), color: Style.Text),
        Skip.Build(Place.At(38, 76, 360, 64)),
    };

    public void Repaint(CarCustomizeScreenModel model)
    {
        var slot = model.IsUiLocked ? TimersSkipHelper.GetCarHeldSlot(model.CarObjectId) : null;
        Object.SetActive(slot is not null);
        if (slot is null) return;
        Time.Show(slot.HoldUntil);
        Skip.Show(slot.HoldUntil);
    }
}
