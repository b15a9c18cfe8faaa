using QVX.SerializationData.Balance.Impl;
using QVX.UI.InventoryAmount;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CarUpgradeScreenView : ScreenView<CarUpgradeScreenModel>
{
    private UpgradeType _selected;

    [Authored] public required TopWidget Top { get; init; }
    [Authored] public required UICar Car { get; init; }
    [Authored] public required CarParametersView Parameters { get; init; }
    [Authored] public required UpgradeView Upgrade { get; init; }
    [Authored] public required UpgradeCategoriesView Categories { get; init; }

    /// <summary>Currencies that only some upgrades cost.</summary>
    [Authored] public required InventoryItemsActivator Holdings { get; init; }

    /// <summary>The shoulder buttons of a gamepad, or Q and E.</summary>
    [Authored] public required Button Previous { get; init; }

    /// <inheritdoc cref="Previous"/>
    [Authored] public required Button Next { get; init; }

    public Control MainControl => Upgrade.MainControl ?? Categories.Views.Find(view => view.UpgradeType == _selected)!.Button;

    public void Init(CarUpgradeScreenPresenter presenter)
    {
        Categories.Init(presenter.OnSelectCategory);
        Previous.AddClick(() => Step(-1));
        Next.AddClick(() => Step(1));
        Upgrade.Start.AddClick(presenter.OnStartUpgrade);
        Upgrade.Skip.Button.AddClick(presenter.OnSkipUpgradeTimer);
        Upgrade.GoToClub.AddClick(presenter.OnGoToClub);

        void Step(int by)
        {
            presenter.OnStepCategory(by);
            // On the tile of another kind, the next press would lead back there.
            var keys = GameLoop.Current.Part<Interface>();
            if (Categories.Views.Exists(view => view.Button == keys.Selected)) keys.Select(MainControl);
        }
    }

    public override void Repaint(CarUpgradeScreenModel model)
    {
        Top.Presenter.Model.BackButtonIsVisible = !model.IsWaitingForUpgradeStart;
        Top.StartRepaintAsync();
        if (model is not { CurrentCarStateObject: { } car, ParametersModel: { } parameters }) return;
        _selected = model.SelectedType;
        Car.Set(car);
        Parameters.Repaint(parameters);
        Categories.Repaint(model);
        Holdings.Setup(model.CurrentUpgrade?.Costs ?? []);
        Upgrade.Object.SetActive(model.CurrentUpgrade is not null);
        if (model.CurrentUpgrade is { } upgrade) Upgrade.Repaint(upgrade, upgrade.GetState(model.IsWaitingForUpgradeStart), model.IsFromTimerSkip);
        KeyFocus.Keep(CarUpgradeScreen.Screen, MainControl);
    }
}
