using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's spark plugs, and the selected kind.</summary>
public sealed class NftSparkInventoryView : UiComponent
{
    private SceneObject _haveNotItemsText = null!;
    private readonly NftSparkItemView _infoSparkPanel = new();
    private readonly Label _description = new();
    private readonly UIPool<NftSparkItemView> _poolItems = new();
    private NFTInventoryScreenPresenter _presenter = null!;

    public SceneObject Build()
    {
        ToggleGroup group = new() { Rule = ToggleRule.NoneByCode };
        _haveNotItemsText = EmptyState.Build(Place.OnScreen(573, 400, 1000, 300, Align.Center), Icon.Plug, "lbl_collection_noplug", "lbl_collection_noplug_desc");
        return new("plugs", active: false)
        {
            this, group, _haveNotItemsText, _infoSparkPanel.BuildDetails(Place.Right(144, 872, Align.TopLeft), _description),
            ScrollList.Build(
                "list", Place.OnScreen(290, 144, 1114, 888).StretchDown(), new Mask { Room = 24, FadeLength = 64 },
                new Grid { Columns = 3, CellSize = new(360, 428), Spacing = 17, RowSpacing = 16 }, _poolItems.First(() => new NftSparkItemView().BuildCard(Place.Size(360, 428), group))),
        };
    }

    public void Init(NFTInventoryScreenPresenter presenter) => _presenter = presenter;

    public void Repaint(NFTInventoryScreenModel model)
    {
        _haveNotItemsText.SetActive(model.Items.Count == 0);
        _poolItems.Rebuild(
            model.Items, (card, item, _) =>
            {
                card.Repaint(item);
                if (item == model.SelectedItem) card.Select(selected: true, immediately: false);
            },
            (card, i) => card.SetAction(() => _presenter.SelectItem(_presenter.Model.Items[i])));
        _infoSparkPanel.Object.SetActive(model.SelectedItem is not null);
        if (model.SelectedItem is not { } selected) return;
        _infoSparkPanel.Repaint(selected);
        _description.Localize(selected.Spark is { IsModifier: true } ? LocalizationKey.SparkModifierDescription : LocalizationKey.SparkDescription);
    }
}
