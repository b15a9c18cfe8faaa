using Vantra;
using Vantra.Ui;

namespace QVX.UI.InventoryAmount;

/// <summary>
/// The player's amount of one item, in a pill 48 high. Pressing it explains the item:
/// <code>new InventoryAmountItem { ItemName = "soft" }.Build(Place.OnScreen(952, 32, 232, 48))</code>
/// </summary>
public sealed class InventoryAmountItem : WidgetPresenter<ItemWidgetModel, ItemWidgetPresenter>
{
    public Label Label { get; } = new();
    public Image Icon { get; } = new();
    public Button InventoryButton { get; } = new();

    /// <summary>Name of the item's record.</summary>
    public string ItemName { get; set; } = "";

    /// <summary>Otherwise screens show it when needed: <see cref="InventoryItemsActivator"/>.</summary>
    public bool IsAlwaysVisible { get; set; } = true;

    /// <summary>Whether a plus button leads to where the player gets more.</summary>
    public bool HasMore { get; init; } = true;

    /// <summary>Name of the displayed icon.</summary>
    public string IconName => Icon.Sprite?.Name ?? "";

    public SceneObject Build(RectTransform place) => Pill.Build(place, InventoryButton, Icon, Label, this, HasMore);

    protected override void OnWake()
    {
        Presenter.Setup(ItemName);
        Pill.Bind(Object, () => Presenter.Model.Item);
        InventoryButton.SetAction(() => CurrencyWikiScreen.Show(IconName));
    }

    /// <summary>False, since only changes of its own item matter.</summary>
    protected override bool FollowsData => false;

    protected override void OnEnable()
    {
        Screens.DataChanged += OnDataChanged;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        Screens.DataChanged -= OnDataChanged;
        base.OnDisable();
    }

    protected override void Repaint(ItemWidgetModel model)
    {
        Label.Text = Amounts.GroupThousands(model.Amount);
        Icon.LoadFromAssetRef(model.Item?.Icon);
        Pill.Repaint(Object);
    }

    private void OnDataChanged()
    {
        if (Presenter.IsOutdated) StartRepaintAsync();
    }
}
