using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class TestDriveSettingsPopupView : ScreenView<TestDriveSettingsPopupModel, TestDriveSettingsPopupPresenter>
{
    private readonly UIPool<DistanceVariantItem> _distances = new();
    private readonly Toggle _burnout = new(), _rain = new(), _manual = new();
    private readonly Button _start = new() { Role = Style.Primary, Icon = Icon.Flag };

    protected override SceneObject Build()
    {
        var model = Presenter.Model;
        ToggleGroup distances = new();
        return PopupFrame.Build(
            new("TestDrive") { this },
            PopupFrame.Head("mode_test", Presenter.ClosePopup),
            new SceneObject("distances")
            {
                Place.Size(height: 64), distances, new Row { Spacing = 16 },
                _distances.First(() => new DistanceVariantItem().Build(Place.Size(152, 64), distances)),
            },
            new SceneObject("choices")
            {
                Place.Size(height: 3 * 68 + 2 * 8), new Column { Spacing = 8, Stretches = true },
                Choice(Icon.Tyre, LocalizationKey.Burnout, _burnout.AddClick(isOn => model.HasBurnout = isOn)),
                Choice(Icon.Rain, LocalizationKey.Rain, _rain.AddClick(isOn => model.RaceSurface = isOn ? Surface.WET_ASPHALT : Surface.ASPHALT)),
                Choice(Icon.Lights, "lbl_testdrive_manual", _manual.AddClick(isOn => model.IsManualStart = isOn)),
            },
            PopupFrame.Answer(_start.AddClick(Presenter.StartRace), "lbl_testdrive_start_btn"));
    }

    public override void Repaint(TestDriveSettingsPopupModel model)
    {
        RepaintDistanceToggleGroup(model);
        _burnout.SetSilently(model.HasBurnout);
        _rain.SetSilently(model.RaceSurface == Surface.WET_ASPHALT);
        _manual.SetSilently(model.IsManualStart);
    }

    protected override void OnEnable() => Interface.Current.Select(_start);

    private void RepaintDistanceToggleGroup(TestDriveSettingsPopupModel model) => _distances.Rebuild(model.AvailableDistances, (item, distance, _) =>
    {
        item.SetAction(OnSelectDistance);
        item.Repaint(distance, distance == model.Distance);
    });

    private void OnSelectDistance(Distance distance) => Presenter.Model.Distance = distance;

    private static SceneObject Choice(Icon icon, string name, Toggle toggle) => new(name)
    {
        Place.Size(height: 68), new Panel { Role = Style.Row.Normal.Box! },
        new SceneObject("icon") { Place.At(20, 18, 32, 32), new Image { Sprite = icon, Color = Style.SecondText } },
        new SceneObject("name") { Place.At(72, 0, 450, 68), new Label { Role = Style.RowTitle, Fit = TextFit.Shrink }, new Localized(name) },
        new SceneObject("switch") { Place.At(20, 0, 96, 48, Align.MiddleRight), toggle },
    };
}
