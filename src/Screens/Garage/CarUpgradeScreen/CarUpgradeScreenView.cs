using QVX.SerializationData.Balance.Impl;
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
    [Authored] public List<UpgradeCategoryView> Categories { get; } = [];

    /// <summary>The shoulder buttons of a gamepad, or Q and E.</summary>
    [Authored] public required Button Previous { get; init; }

    /// <inheritdoc cref="Previous"/>
    [Authored] public required Button Next { get; init; }

    public Control MainControl => Upgrade.MainControl ?? Categories.Find(category => category.UpgradeType == _selected)!.Button;

    public void Init(CarUpgradeScreenPresenter presenter)
    {
        foreach (var category in Categories) category.Button.AddClick(() => presenter.OnSelectCategory(category.UpgradeType));
        Previous.AddClick(() => presenter.OnStepCategory(-1));
        Next.AddClick(() => presenter.OnStepCategory(1));
        Upgrade.Start.AddClick(presenter.OnStartUpgrade);
        Upgrade.Skip.Button.AddClick(presenter.OnSkipUpgradeTimer);
        Upgrade.GoToClub.AddClick(presenter.OnGoToClub);
    }

    public override void Repaint(CarUpgradeScreenModel model)
    {
        Top.Presenter.Model.BackButtonIsVisible = !model.IsWaitingForUpgradeStart;
        Top.StartRepaintAsync();
        if (model is not { CurrentCarStateObject: { } car, ParametersModel: { } parameters }) return;
        _selected = model.SelectedType;
        Car.Set(car);
        Parameters.Repaint(parameters);
        foreach (var category in Categories) category.Repaint(model.Categories[(int)category.UpgradeType], category.UpgradeType == model.SelectedType);
        Upgrade.Object.SetActive(model.CurrentUpgrade is not null);
        if (model.CurrentUpgrade is { } upgrade) Upgrade.Repaint(upgrade, upgrade.GetState(model.IsWaitingForUpgradeStart), model.IsFromTimerSkip);
        KeyFocus.Keep(CarUpgradeScreen.Screen, MainControl);
    }
}
