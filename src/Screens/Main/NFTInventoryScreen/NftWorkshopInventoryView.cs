using QVX.NftWorkshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's workshops, and the details of the selected one.</summary>
public sealed class NftWorkshopInventoryView : UiComponent
{
    private SceneObject _haveNotItemsText = null!;
    private readonly NFTWorkshopItemView _workshopInfo = new();
    private SceneObject _rightContent = null!;

    /// <summary>The name of the player's account.</summary>
    private readonly Label _ovIdLabel = new() { Role = Style.RowTitle, Fit = TextFit.Shrink, HasMarkup = false };
    private readonly NFTParameters _parameters = new();
    private readonly UIPool<NFTWorkshopItemView> _poolItems = new();
    private NFTInventoryScreenPresenter _presenter = null!;

    public Button ManageWorkshopButton { get; } = new() { Role = Style.Primary };
    public Button InstallWorkshopButton { get; } = new() { Role = Style.Primary, RestsAtFirst = true };

    public SceneObject Build()
    {
        _haveNotItemsText = EmptyState.Build(Place.OnScreen(573, 400, 1000, 300, Align.Center), Icon.Workshop, "lbl_collection_noworkshop", "lbl_collection_noworkshop_desc");
        _rightContent = new("details")
        {
            Place.OnScreen(742, 144, 1114, 872, Align.TopLeft), new Panel(), _workshopInfo.BuildDetails(Place.Across(0, 272)),
            new SceneObject("line") { Place.Across(272, 1, 36, 36), new Image { Color = Style.Track } },
            _parameters.Build(Place.At(36, 288, 1042, 496)),
            new SceneObject("account") { Place.At(36, 800, 140, 40), new Label { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_settings_account") },
            new SceneObject("name") { Place.At(188, 800, 480, 40), _ovIdLabel },
            new SceneObject("manage") { Place.At(710, 754, 358, 88), ManageWorkshopButton, new Localized("lbl_collection_manage_btn") },
            new SceneObject("install") { Place.At(710, 754, 358, 88), InstallWorkshopButton, new Localized("lbl_collection_install_btn") },
        };
        return new("workshops", active: false)
        {
            this, _haveNotItemsText, _rightContent,
            ScrollList.Build(
                "list", Place.OnScreen(290, 144, 436, 888).StretchDown(), new Mask { Room = 24, FadeLength = 64 }, new Column { Stretches = true, Spacing = 16 },
                _poolItems.First(static () => new NFTWorkshopItemView().BuildRow(Place.Size(0, 152)))),
        };
    }

    public void Init(NFTInventoryScreenPresenter presenter)
    {
        _presenter = presenter;
        ManageWorkshopButton.SetAction(presenter.OnManageWorkshop);
        InstallWorkshopButton.SetAction(presenter.OnInstallWorkshop);
    }

    public void Repaint(NFTInventoryScreenModel model)
    {
        _haveNotItemsText.SetActive(model.Items.Count == 0);
        _poolItems.Rebuild(model.Items, (row, item, _) => row.Repaint(item, item == model.SelectedItem, OnClickItem));
        _rightContent.SetActive(model.SelectedItem is not null);
        if (model.SelectedItem is not { } selected) return;
        _workshopInfo.Repaint(selected, selected: false, onClick: null);
        _parameters.Repaint(selected);
        _ovIdLabel.Text = model.IsLoggedIn ? model.OrvaneName ?? "" : "lbl_guest_player".Localize();
        ManageWorkshopButton.Object.SetActive(model.CanManageWorkshops);
        InstallWorkshopButton.Object.SetActive(selected.Workshop is { State: WorkshopState.CanBeInstalled });
    }

    private void OnClickItem(NFTWorkshopItemView itemView, NFTInventoryItemModel itemModel) => _presenter.SelectItem(itemModel);
}
