using QVX.SerializationData.Balance.Impl;
using QVX.UI.InventoryAmount;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CarUpgradeScreenView : ScreenView<CarUpgradeScreenModel, CarUpgradeScreenPresenter>
{
    private readonly TopWidget _top = new();
    private readonly UICar _car = new();
    private readonly CarParametersView _parameters = new();
    private readonly UpgradeCategoriesView _categories = new();

    /// <summary>Shows the holdings of currencies that only some upgrades cost.</summary>
    private readonly InventoryItemsActivator _holdings = new();
    private UpgradeType _selected;

    public UpgradeView Upgrade { get; } = new();
    public Control MainControl => Upgrade.MainControl ?? _categories.Views.Find(view => view.UpgradeType == _selected)!.Button;

    protected override SceneObject Build() => Motion.Screen(new("Upgrade")
    {
        new CarUpgradeFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, this,
        ScreenVignette.Build(),
        _car.BuildHead(Place.Left(144, 112), hasRating: true),
        _parameters.Build(Place.Left(272, 536)),
        _categories.Build(),
        new SceneObject("holdings") { Place.Fill(), _holdings, new InventoryAmountItem { ItemName = "soft_erc", IsAlwaysVisible = false }.Build(Place.OnScreen(1640, 92, 216, 44)) },
        Upgrade.Build(Place.Right(144, 872)),
        KeyHint.PreviousNext(64, 820, Step),
        _top.Build(LocalizationKey.Upgrade),
    });

    protected override void OnWake()
    {
        _categories.Init(Presenter.SetCurrentUpgrade);
        Upgrade.Start.AddClick(Presenter.OnStartUpgrade);
        Upgrade.Skip.Button.AddClick(Presenter.OnSkipUpgradeTimer);
        Upgrade.GoToClub.AddClick(Presenter.OnGoToClub);
    }

    private void Step(int by)
    {
        Presenter.OnStepCategory(by);
        // If the focus stayed on the tile of another kind, the next press would select that kind again.
        var keys = UserInterface.Current;
        if (_categories.Views.Exists(view => view.Button == keys.Selected)) keys.Select(MainControl);
    }

    public override void Repaint(CarUpgradeScreenModel model)
    {
        _top.Presenter.Model.BackButtonIsVisible = !model.IsWaitingForUpgradeStart;
        _top.StartRepaintAsync();
        if (model is not { CurrentCarStateObject: { } car, ParametersModel: { } parameters }) return;
        var keys = UserInterface.Current;
        var hadNothingToPress = model.SelectedType == _selected && Upgrade.MainControl is null && _categories.Views.Exists(view => view.UpgradeType == _selected && view.Button == keys.Selected);
        _selected = model.SelectedType;
        _car.Set(car);
        _parameters.Repaint(parameters);
        _categories.Repaint(model);
        _holdings.Setup(model.CurrentUpgradeCost);
        Upgrade.Object.SetActive(model.CurrentUpgrade is not null);
        if (model.CurrentUpgrade is { } upgrade) Upgrade.Repaint(upgrade, upgrade.GetState(model.IsWaitingForUpgradeStart), model.IsFromTimerSkip);
        KeyFocus.Keep(CarUpgradeScreen.Screen, MainControl);
        // The tile had the focus only because there was nothing else to press.
        if (hadNothingToPress && Upgrade.MainControl is { IsUsable: true } ready && Screens.CurrentScreen == CarUpgradeScreen.Screen) keys.Select(ready);
    }
}
