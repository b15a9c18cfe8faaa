using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's spark plugs, and the selected kind.</summary>
public sealed class NftSparkInventoryView : UiComponent
{
    private readonly UIPool<NftSparkItemView> _poolItems = new();
    private NFTInventoryScreenPresenter _presenter = null!;

    [Authored] public SceneObject HaveNotItemsText { get; private set; } = null!;
    [Authored] public NftSparkItemView InfoSparkPanel { get; private set; } = null!;
    [Authored] public Label Description { get; private set; } = null!;

    public SceneObject Build()
    {
        ToggleGroup group = new() { Rule = ToggleRule.NoneByCode };
        (InfoSparkPanel, Description) = (new(), new());
        HaveNotItemsText = EmptyState.Build(Place.OnScreen(573, 400, 1000, 300, Align.Center), Icon.Plug, "lbl_collection_noplug", "lbl_collection_noplug_desc");
        var cards = Place.Across(0, 0);
        return new("plugs", active: false)
        {
            this, group, HaveNotItemsText, InfoSparkPanel.BuildDetails(Place.OnScreen(1420, 144, 436, 872, Align.TopLeft), Description),
            new SceneObject("list")
            {
                Place.OnScreen(290, 144, 1114, 888, Align.TopLeft), new Mask { Room = 24, SoftEnd = 64 }, new ScrollView { Content = cards },
                new SceneObject("cards") { cards, new Grid { Columns = 3, CellSize = new(360, 428), Spacing = 17, RowSpacing = 16 }, new FitContent(), _poolItems.First(() => new NftSparkItemView().BuildCard(Place.Size(360, 428), group)) },
            },
        };
    }

    public void Init(NFTInventoryScreenPresenter presenter) => _presenter = presenter;

    public void Repaint(NFTInventoryScreenModel model)
    {
        HaveNotItemsText.SetActive(model.Items.Count == 0);
        _poolItems.Rebuild(
            model.Items, (card, item, _) =>
            {
                card.Repaint(item);
                if (item == model.SelectedItem) card.Select(selected: true, immediately: false);
            },
            (card, i) => card.SetAction(() => _presenter.SelectItem(_presenter.Model.Items[i])));
        InfoSparkPanel.Object.SetActive(model.SelectedItem is not null);
        if (model.SelectedItem is not { } selected) return;
        InfoSparkPanel.Repaint(selected);
        Description.Localize(selected.Spark is { IsModifier: true } ? LocalizationKey.SparkModifierDescription : LocalizationKey.SparkDescription);
    }
}
