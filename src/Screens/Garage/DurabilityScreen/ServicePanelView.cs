using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>One service on a panel: how long, from which condition to which, its price if any, and the button.</summary>
public sealed class ServicePanelView : UiComponent
{
    [Authored] public Label Time { get; private set; } = null!;
    [Authored] public SceneObject Clock { get; private set; } = null!;
    [Authored] public Label Change { get; private set; } = null!;
    [Authored] public ProgressBar Bar { get; private set; } = null!;
    [Authored(Optional = true)] public UIPrice? RepairPrice { get; private set; }
    [Authored] public Button RepairButton { get; private set; } = null!;
    [Authored] public SceneObject Waiting { get; private set; } = null!;

    /// <summary>436×420, with a price.</summary>
    public SceneObject BuildPremium(float x, float y) => Build(
        Place.OnScreen(x, y, 436, 420), "lbl_service_full", (RepairPrice = new()).Build(Place.At(28, 190, 380, 56), Style.Amount, Align.Center), "lbl_repair_btn", Place.At(38, 284, 360, 100));

    /// <summary>436×316, for nothing.</summary>
    public SceneObject BuildBasic(float x, float y) => Build(Place.OnScreen(x, y, 436, 316), "lbl_service_basic", null, "lbl_service_free_btn", Place.At(38, 190, 360, 88));

    /// <param name="isMain">The one that the player should take.</param>
    public void Repaint(ServiceOffer offer, bool isMain, bool isWaiting)
    {
        Object.SetActive(offer.IsShown);
        if (!offer.IsShown) return;
        var isUseless = offer.To <= offer.From;
        Clock.SetActive(!isUseless);
        Change.Object.SetActive(!isUseless);
        if (isUseless) Time.Localize("lbl_service_upto", $"{offer.To}%");
        else Time.Localize("{0}", JobTime.Format(offer.Duration));
        Time.Rect.SetSize(0, isUseless ? 380 : 150);
        Change.Text = $"<color=second><size=75%>{offer.From}% →</size></color> {offer.To}%";
        (Bar.Value, Bar.Gain, Bar.Color) = (offer.From / 100f, isUseless ? 0 : offer.To / 100f, WidgetVisualState.ColorOf(offer.From));
        if (RepairPrice.Exists()) RepairPrice.Display(offer.Cost ?? ItemAmount.None);
        RepairButton.Role = isMain ? Style.Primary : Style.Secondary;
        RepairButton.IsInteractable = offer.IsAvailable && !isWaiting;
        Waiting.SetActive(isWaiting && isMain);
    }

    private SceneObject Build(RectTransform place, string title, SceneObject? price, string action, RectTransform buttonPlace)
    {
        (Time, Change, Bar) = (new() { Role = Style.MessageText, Color = Style.SecondText }, new() { Role = Style.PanelFigure, Align = Align.MiddleRight }, new());
        (RepairButton, Waiting) = (new(), new("waiting", active: false) { new Waiting() });
        Clock = new("clock") { Place.Size(26, 26), new Image { Sprite = Icon.Clock, Color = Style.SecondText } };
        var panel = new SceneObject(title)
        {
            place, this, new Panel(),
            new SceneObject("title") { Place.At(28, 24, 380, 48), new Label { Role = Style.CardName, Fit = TextFit.Shrink }, new Localized(title) },
            new SceneObject("time") { Place.At(28, 76, 200, 44), new Row { Spacing = 12 }, Clock, new SceneObject("text") { Time, new Localized() } },
            new SceneObject("change") { Place.At(208, 76, 200, 44), Change },
            new SceneObject("bar") { Place.At(28, 138, 380, 10), Bar },
            new SceneObject("repair") { buttonPlace, RepairButton, new Localized(action), Waiting },
        };
        if (price is not null) panel.Add(price);
        return panel;
    }
}
