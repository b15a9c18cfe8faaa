using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class MainScreenView : ScreenView<MainScreenModel>
{
    [Authored] public required TopWidget Top { get; init; }
    [Authored] public required Button Race { get; init; }

    /// <summary>In the race's place, for who has no car.</summary>
    [Authored] public required Button FirstCar { get; init; }
    [Authored] public required MenuEntry Garage { get; init; }
    [Authored] public required MenuEntry CarDealer { get; init; }
    [Authored] public required MenuEntry Clubs { get; init; }
    [Authored] public required MenuEntry Inventory { get; init; }
    [Authored] public required MenuEntry ChangeCar { get; init; }
    [Authored] public required OfferCard Offer { get; init; }
    [Authored] public required MissionsWidget Missions { get; init; }

    /// <summary>What the player does next: the keys begin there.</summary>
    public Button MainButton => Race.Object.ActiveSelf ? Race : FirstCar;

    public void Init(MainScreenPresenter presenter)
    {
        Race.AddClick(presenter.OnStartRace);
        FirstCar.AddClick(presenter.OnOpenCarDealer);
        Garage.Button.AddClick(presenter.OnOpenGarage);
        CarDealer.Button.AddClick(presenter.OnOpenCarDealer);
        Clubs.Button.AddClick(presenter.OnOpenClubs);
        Inventory.Button.AddClick(presenter.OnOpenInventory);
        ChangeCar.Button.AddClick(presenter.OnOpenMyCars);
        Top.View!.UserButton.AddClick(presenter.OnOpenUser);
    }

    public override void Repaint(MainScreenModel model)
    {
        Race.Object.SetActive(model.IsVisibleRaceButton);
        FirstCar.Object.SetActive(!model.IsVisibleRaceButton && model.IsVisibleCarDealerButton);
        Garage.Object.SetActive(model.IsVisibleGarageButton);
        CarDealer.Object.SetActive(model.IsVisibleCarDealerButton && model.IsVisibleRaceButton);
        Inventory.Object.SetActive(model.IsVisibleInventoryButton);
        ChangeCar.Object.SetActive(model.IsVisibleGarageButton);
        Garage.News.SetActive(model.HasAnyAvailableUpgradesForPurchase);
        Clubs.News.SetActive(model.HasNewClubNotification);
        Clubs.ShowLock(!ClubData.IsUnlocked);
        if (Top.View!.UserLine.Exists()) Top.View.UserLine.Text = model.UserLine;
        Offer.Repaint(model.Offer);
        Missions.Object.SetActive(model.Missions is not null);
        if (model.Missions is { } missions) Missions.Show(missions.Done, missions.All, missions.HasNews);
    }
}
