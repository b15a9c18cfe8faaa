using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class GarageScreenView : ScreenView<GarageScreenModel>
{
    [Authored] public required CarDescriptionView CarDescription { get; init; }
    [Authored] public required GarageTile Cars { get; init; }
    [Authored] public required GarageTile Tuning { get; init; }
    [Authored] public required UIWorkshopSlotsObserver Upgrade { get; init; }
    [Authored] public required UIWorkshopSlotsObserver Customize { get; init; }
    [Authored] public required UIWorkshopSlotsObserver Service { get; init; }
    [Authored] public required Button Race { get; init; }

    /// <summary>In the race's place, for who has no car.</summary>
    [Authored] public required Button Dealer { get; init; }

    public Button MainButton => Race.Object.ActiveSelf ? Race : Dealer;

    public void Init(GarageScreenPresenter presenter)
    {
        Cars.Button.AddClick(presenter.OnCarsButton);
        Tuning.Button.AddClick(presenter.OnTuningCarButton);
        Upgrade.Init(presenter.OnUpgradeCarButton);
        Customize.Init(presenter.OnCustomizeCarButton);
        Service.Init(presenter.OnServiceButton);
        Race.AddClick(presenter.OnStartRace);
        Dealer.AddClick(presenter.OnDealerButton);
    }

    public override void Repaint(GarageScreenModel model)
    {
        var hasCar = model.CurrentCar is not null;
        foreach (var part in (ReadOnlySpan<Component>)[CarDescription, Cars, Tuning, Upgrade, Customize, Service, Race]) part.Object.SetActive(hasCar);
        Dealer.Object.SetActive(!hasCar);
        if (!hasCar) return;
        CarDescription.Repaint(model.CurrentCar!);
        foreach (var tile in (ReadOnlySpan<UIWorkshopSlotsObserver>)[Upgrade, Customize, Service]) tile.Repaint();
        Upgrade.Tile.SetNews(model.HasAnyAvailableUpgradesForPurchase && Upgrade.IsCarFree);
    }
}
