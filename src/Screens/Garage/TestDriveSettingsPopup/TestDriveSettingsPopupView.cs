using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class TestDriveSettingsPopupView : ScreenView<TestDriveSettingsPopupModel>
{
    private readonly UIPool<DistanceVariantItem> _poolDistanceItems = new();

    [Authored] public required Button StartButton { get; init; }
    [Authored] public required Button CloseButton { get; init; }
    [Authored] public required DistanceVariantItem Distance { get; init; }
    [Authored] public required Toggle HasBurnout { get; init; }
    [Authored] public required Toggle RaceSurface { get; init; }
    [Authored] public required Toggle ManualStart { get; init; }

    public void Init(TestDriveSettingsPopupPresenter presenter)
    {
        var model = presenter.Model;
        StartButton.AddClick(presenter.StartRace);
        CloseButton.AddClick(presenter.ClosePopup);
        HasBurnout.AddClick(isOn => model.HasBurnout = isOn);
        RaceSurface.AddClick(isOn => model.RaceSurface = isOn ? Surface.WET_ASPHALT : Surface.ASPHALT);
        ManualStart.AddClick(isOn => model.IsManualStart = isOn);
    }

    public override void Repaint(TestDriveSettingsPopupModel model)
    {
        RepaintDistanceToggleGroup(model);
        HasBurnout.SetSilently(model.HasBurnout);
        RaceSurface.SetSilently(model.RaceSurface == Surface.WET_ASPHALT);
        ManualStart.SetSilently(model.IsManualStart);
    }

    private void RepaintDistanceToggleGroup(TestDriveSettingsPopupModel model) => _poolDistanceItems.Rebuild(model.AvailableDistances, Distance, (item, distance, _) =>
    {
        item.SetAction(chosen => model.Distance = chosen);
        item.Repaint(distance, distance == model.Distance);
    });
}
