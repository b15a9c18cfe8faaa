using Balance.Assets;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Finishes a job at once, for its current price. It appears where another button was just pressed, and gems are rare: it is
/// never the main button, and ignores presses for a moment, because they were meant for the previous control.
/// <code>SkipButton finish = new(); … finish.Build(Place.At(38, 744, 360, 100)) … finish.Show(slot.HoldUntil);</code>
/// </summary>
public sealed class SkipButton : UiComponent
{
    private DateTime? _end;
    private ItemAmount? _price;

    public Button Button { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        Button = new() { RestsAtFirst = true };
        return new("finish") { place, this, Button, new Localized("lbl_finish_btn") };
    }

    /// <summary>Uses an existing button instead of building one.</summary>
    public void Attach(Button button)
    {
        Button = button;
        button.RestsAtFirst = true;
        button.Object.Add(this);
        button.Localize("lbl_finish_btn");
    }

    /// <param name="end">When the job ends by itself.</param>
    public void Show(DateTime end)
    {
        _end = end;
        Button.IsInteractable = true;
        Repaint();
    }

    /// <summary>Ignores presses that are meant for the previous control. The answer that replaced it may have come at any time.</summary>
    protected override void OnEnable() => Button.IgnorePressesBriefly();

    protected override void Update() => Repaint();

    private void Repaint()
    {
        if (_end is not { } end || Services.User.GameContext is not { } context) return;
        var left = end - Services.GetTime();
        if (left <= TimeSpan.Zero) return;
        var price = SharedTimersSkipHelper.GetSkipCost(left, context.GameBalance.TimersSkipBalance);
        if (price.Equals(_price)) return;
        _price = price;
        Button.EndIcon = price.Item?.Icon.Load<Sprite>();
        Button.EndText = price.Item is null ? LocalizationKey.NoPrice.Localize() : Amounts.Format(price.Amount);
    }
}
