using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the classes of the campaign side by side. The focus is on the one with the next race.</summary>
public sealed class CampaignClassesScreen : ScreenPresenter<CampaignClassesScreen, CampaignClassesScreenModel, CampaignClassesScreenView, CampaignClassesScreenPresenter>
{
    protected override bool WaitsForPictures => true;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.First);
    }

    [Address("Screens/CampaignClassesScreen")]
    private static SceneObject Template() => new CampaignClassesScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }.Build(new CampaignClassesScreenView());
}

public sealed class CampaignClassesScreenModel
{
    public CarStateObject? CurrentCar { get; set; }
    public IReadOnlyList<CampaignClassTileModel> Classes { get; set; } = [];

    /// <summary>The class of car that the next race requires; null if the player drives one.</summary>
    public CarClassBalance? WantedCarClass { get; set; }
}

public sealed class CampaignClassesScreenPresenter : Presenter<CampaignClassesScreenModel>
{
    public override Task UpdateModel()
    {
        if (Services.User.GameContext is null) return Task.CompletedTask;
        var overview = CampaignOverview.OfPlayer;
        Model.CurrentCar = Services.User.CurrentCar;
        Model.Classes = overview.GetClasses();
        Model.WantedCarClass = overview.NextRace?.CampaignChapter.CampaignClass.AllowedCarClass is { } next && !IsDriven(next) ? next : null;
        return Task.CompletedTask;
    }

    /// <summary>Whether the player's current car is of that class.</summary>
    public static bool IsDriven(CarClassBalance carClass) => Services.User.CurrentCarBalance?.CarClass == carClass;

    /// <summary>Opens the garage at a car for the next race, or the dealer if the player has none.</summary>
    public void OnChangeCar()
    {
        if (Model.WantedCarClass is not null) UserInterface.Current.Select(null); // or this button would have the focus again afterwards, instead of the way to the race
        if (Model.WantedCarClass is { } wanted && CarsGarageScreenPresenter.FindCar(wanted) is null) CarDealerScreen.OpenCarDealer(reloadCars: true, wanted).Forget();
        else CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName, Model.WantedCarClass).Forget();
    }

    public void OnSelect(CampaignClassTileModel tile)
    {
        var carClass = tile.Balance.AllowedCarClass;
        if (tile.NotAvailable) InfoPopup.Open("lbl_coming_soon");
        else if (tile.Locked) InfoPopup.Open("lbl_completelevelfirst");
        else if (IsDriven(carClass)) CampaignChaptersScreen.Open(tile.Balance).Forget();
        else AskForCar(carClass);
    }

    /// <summary>Tells the player to choose a car of that class, to buy one, or which race to win before the dealer sells them one.</summary>
    public static void AskForCar(CarClassBalance carClass)
    {
        var player = Services.User.Game;
        if (player.Cars.Exists(car => car.State.Balance.CarClass == carClass)) InfoPopup.Open("lbl_choosecartoplay", carClass.TitleId);
        else if (player.GameBalance.GetRequiredRaceForSale(carClass, player.PlayerState.CampaignProgress) is not { } race) InfoPopup.Open("lbl_getcarfromshop", carClass.TitleId);
        else InfoPopup.Open("lbl_opens_after", race.CampaignChapter.TitleId.Localize(), race.Order);
    }
}

public sealed class CampaignClassesScreenView : ScreenView<CampaignClassesScreenModel, CampaignClassesScreenPresenter>
{
    private readonly UIPool<ClassTileView> _tiles = new();
    private Control? _first;

    private readonly Button _changeCar = new() { Icon = Icon.Swap };

    /// <summary>The control that leads to the next race.</summary>
    public Control First => _first ?? _changeCar;

    protected override SceneObject Build() => Motion.Screen(new("Campaign")
    {
        new DarkBackground(),
        this,
        new DrivenCarPanel().Build(Place.Left(144, 136)),
        new SceneObject("change car") { Place.OnScreen(526, 168, 376, 88), _changeCar.AddClick(Presenter.OnChangeCar), new Localized("lbl_quick_change") },
        ScrollStrip.Build(Place.Whole(296, ClassTileView.Height), spacing: 18, out _, _tiles.First(static () => new ClassTileView().Build())),
        new TopWidget().Build("mode_campaign"),
    });

    public override void Repaint(CampaignClassesScreenModel model)
    {
        _first = null;
        _changeCar.Role = model.WantedCarClass is not null ? Style.Primary : Style.Secondary;
        _tiles.Rebuild(model.Classes, (tile, shown, index) =>
        {
            tile.Setup(shown, index > 0 ? model.Classes[index - 1].Balance.AllowedCarClass.TitleId : null);
            tile.Button.SetAction(() => Press(tile, shown));
            if (tile.Go.Object.ActiveSelf) _first = tile.Button;
        });
    }

    private void Press(ClassTileView tile, CampaignClassTileModel shown)
    {
        UIClickHelper.NotifyTileClicked(tile.Object, shown.Locked || shown.NotAvailable);
        Presenter.OnSelect(shown);
    }
}
