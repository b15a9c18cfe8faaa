using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CarDealerScreenView : ScreenView<CarDealerScreenModel>
{
    /// <summary>The list makes room for the details, and comes back.</summary>
    public const string ShowInfoAnimState = "Show-Info", HideInfoAnimState = "Hide-Info";

    private CarDealerScreenPresenter _presenter = null!;
    private bool _descriptionVisible;

    [Authored] public required TopWidget TopWidget { get; init; }

    /// <summary>In the list, and with all figures.</summary>
    [Authored] public required CarDescriptionView ShortCard { get; init; }
    [Authored] public required CarDescriptionView DescriptionInfoPanel { get; init; }
    [Authored] public required Button Info { get; init; }
    [Authored] public required CarStrip Strip { get; init; }
    [Authored] public required Planimator Movement { get; init; }
    [Authored] public required UIPrice Price { get; init; }
    [Authored] public required Button Buy { get; init; }

    /// <summary>Of a car whose class he has not come to: what opens it.</summary>
    [Authored] public required Label OpensAfter { get; init; }
    [Authored] public required SceneObject LoadingIndicator { get; init; }

    [Authored] public required DealerCamera Camera { get; init; }

    /// <summary>Nothing is on sale.</summary>
    [Authored] public required SceneObject Empty { get; init; }

    public void Init(CarDealerScreenPresenter presenter)
    {
        _presenter = presenter;
        Strip.Main = Buy;
        Buy.AddClick(presenter.OnBuyCarButton);
        Info.AddClick(presenter.OnInfoCarButton);
    }

    public override void Repaint(CarDealerScreenModel model)
    {
        var (car, isBuying, isOpen) = (model.CurrentCar, model.IsPurchaseInProgress, model.VisibleCarDescription);
        TopWidget.Presenter.Model.BackButtonIsVisible = model.IsBackButtonVisible && !isBuying;
        TopWidget.View!.ShopButton.SetActiveSafety(model.HasShop);
        TopWidget.StartRepaintAsync();

        Camera.IsNear = isOpen;
        LoadingIndicator.SetActive(isBuying);
        Buy.Text = isBuying ? "" : "lbl_buy_btn".Localize();
        Buy.IsInteractable = car is { CanBuy: true } && !isBuying;
        Buy.Object.SetActive(car is not null);
        Price.Object.SetActive(car is not null);
        OpensAfter.Object.SetActive(car?.OpensAfter is not null);
        Empty.SetActive(car is null);
        ShortCard.Object.SetActive(car is not null && !isOpen);
        DescriptionInfoPanel.Object.SetActive(car is not null && isOpen);
        ShowStrip(model.Cars.Count > 1, isOpen);
        if (car is null) return;

        Price.Display(car.DealerCar.Cost);
        if (car.OpensAfter is { } race) OpensAfter.Localize("lbl_opens_after", race.CampaignChapter.TitleId.Localize(), race.Order);
        (isOpen ? DescriptionInfoPanel : ShortCard).Repaint(car.DealerCar.Car);
        Strip.Show(model.Cars, car.DealerCar, static (tile, offer) => tile.ShowOffer(offer), offer => _presenter.OnSelectCar(offer.Car.Name), isUsable: !isBuying);
        if (model.ResetScroll) Strip.Scroll.Position = default;
    }

    private void ShowStrip(bool hasCars, bool isOpen)
    {
        if (isOpen != _descriptionVisible && Object.ActiveInHierarchy)
        {
            Strip.Object.SetActive(hasCars);
            Movement.Play(isOpen ? ShowInfoAnimState : HideInfoAnimState, () => Strip.Object.SetActive(hasCars && !isOpen));
        }
        else if (!Movement.Playing)
        {
            Strip.Object.SetActive(hasCars && !isOpen);
            if (Movement.IsActiveAndEnabled) Movement.Sample01(isOpen ? ShowInfoAnimState : HideInfoAnimState, 1);
        }
        _descriptionVisible = isOpen;
    }
}
