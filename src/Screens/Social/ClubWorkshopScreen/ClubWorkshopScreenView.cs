using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubWorkshopScreenView : ScreenView<ClubWorkshopScreenModel>
{
    [Authored] public required UICar CarInfo { get; init; }
    [Authored] public required UIWorkshopSlotsObserver ServiceButton { get; init; }
    [Authored] public required UIWorkshopSlotsObserver UpgradesButton { get; init; }
    [Authored] public required UIWorkshopSlotsObserver CustomizeButton { get; init; }
    [Authored] public required GarageTile MyCarsButton { get; init; }
    [Authored] public required Button RaceButton { get; init; }
    [Authored] public required SceneObject ClubPanel { get; init; }
    [Authored] public required UIClubIcon ClubIcon { get; init; }
    [Authored] public required Label ClubName { get; init; }
    [Authored] public List<ClubBaysRow> Bays { get; init; } = [];

    public void Init(ClubWorkshopScreenPresenter presenter)
    {
        ServiceButton.Init(presenter.OnGoToService);
        UpgradesButton.Init(presenter.OnGoToUpgrades);
        CustomizeButton.Init(presenter.OnGoToCustomization);
        MyCarsButton.Button.AddClick(presenter.OnGoToMyCars);
        RaceButton.AddClick(presenter.OnStartRace);
    }

    public override void Repaint(ClubWorkshopScreenModel model)
    {
        foreach (var part in (ReadOnlySpan<Component>)[CarInfo, ServiceButton, UpgradesButton, CustomizeButton]) part.Object.SetActive(model.CurrentCar is not null);
        ClubPanel.SetActive(model.Club is not null);
        ClubName.Text = model.Club?.Name ?? "";
        ClubIcon.SetIcon(model.Club?.Icon);
        foreach (var row in Bays) row.Repaint();
        if (model.CurrentCar is null) return;
        CarInfo.Set(model.CurrentCar);
        foreach (var tile in (ReadOnlySpan<UIWorkshopSlotsObserver>)[ServiceButton, UpgradesButton, CustomizeButton]) tile.Repaint();
    }
}
