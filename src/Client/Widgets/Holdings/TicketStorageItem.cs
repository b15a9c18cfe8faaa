using QVX.SerializationData.Balance.Impl.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.InventoryTicketStorage;

/// <summary>
/// The player's tickets, their storage limit, and the time until the next ticket regenerates:
/// <code>TicketStorageItem tickets = new(); … tickets.Build(Place.OnScreen(1400, 32, 232, 48)) … tickets.Setup(item, cost);</code>
/// </summary>
public sealed class TicketStorageItem : WidgetPresenter<ItemWidgetModel, ItemWidgetPresenter>
{
    private SceneObject _timerPanel = null!;

    public Label Label { get; private set; } = null!;
    public Label Timer { get; private set; } = null!;
    public Image Icon { get; private set; } = null!;
    public Button? InventoryButton { get; private set; }

    public string FormatCount { get; set; } = "{0}<color=quiet>/{1}</color>";
    public string FormatNotEnough { get; set; } = "<color=red>{0}</color><color=quiet>/{1}</color>";
    public string FormatTimeHours { get; set; } = "lbl_timer_hour";
    public string FormatTimeMinutes { get; set; } = "lbl_timer_min";
    public string FormatTimeSeconds { get; set; } = "lbl_timer_lastmin";

    public string IconName => Icon.Sprite?.Name ?? "";

    /// <summary>Builds a pill, as for other items. Pressing it explains the tickets.</summary>
    public SceneObject Build(RectTransform place)
    {
        MakeParts(Place.Fill(110, 0, 46));
        InventoryButton = new();
        var pill = Pill.Build(place, InventoryButton, Icon, Label, this);
        pill.Add(_timerPanel);
        return pill;
    }

    /// <summary>Builds time, icon and amount without a background, right-aligned and 40 high. For cards.</summary>
    public SceneObject BuildPlain(RectTransform place)
    {
        MakeParts(Place.Size());
        Label.Role = Style.SmallAmount;
        return new("tickets")
        {
            place, this, new Row { Spacing = 10, Align = Align.MiddleRight },
            _timerPanel,
            new SceneObject("icon") { Place.Size(28, 28), Icon },
            new SceneObject("amount") { Label },
        };
    }

    public void Setup(Item item, decimal cost)
    {
        Presenter.Setup(item, cost);
        StartRepaintAsync();
    }

    protected override void OnWake()
    {
        InventoryButton.AddClick(() => CurrencyWikiScreen.Show(IconName));
        Pill.Bind(Object, () => Presenter.Model.Item);
    }

    protected override void Repaint(ItemWidgetModel model)
    {
        if (model.Item is not { } item) return;
        _timerPanel.SetActive(model.IsShowTimer);
        Timer.Text = FormatTime(model.Timer);
        Label.Text = model.MaxAmount.Length == 0 ? model.Amount : string.Format(model.IsNotEnough ? FormatNotEnough : FormatCount, model.Amount, model.MaxAmount);
        Icon.LoadFromAssetRef(item.Icon);
        Pill.Repaint(Object);
        if (model.IsFilling && Object.ActiveInHierarchy) StartRoutine(RepaintInASecond());
    }

    internal string FormatTime(TimeSpan time) => time switch
    {
        { TotalHours: > 1 } => FormatTimeHours.Localize(Math.Ceiling(time.TotalHours)),
        { TotalMinutes: > 1 } => FormatTimeMinutes.Localize(Math.Ceiling(time.TotalMinutes)),
        _ => FormatTimeSeconds.Localize(Math.Ceiling(time.TotalSeconds)),
    };

    private IEnumerator<Wait> RepaintInASecond()
    {
        yield return Wait.RealSeconds(1);
        StartRepaintAsync();
    }

    private void MakeParts(RectTransform timer)
    {
        Label = new();
        Icon = new();
        Timer = new() { Role = Style.Detail, Color = Style.SecondText, Align = Align.MiddleRight };
        _timerPanel = new("timer") { timer, Timer };
    }
}
