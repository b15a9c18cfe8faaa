using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CarUnlockScreenView : ScreenView<CarUnlockScreenModel, CarUnlockScreenPresenter>
{
    /// <summary>First the car alone, while the camera comes round it.</summary>
    private const float CarAlone = .9f;

    private readonly NewCarCard _card = new();

    public Button Continue { get; } = new() { Role = Style.Primary };

    protected override SceneObject Build() => new("NewCar")
    {
        this,
        Motion.ShowAndHide(.16f, Motion.Fade("night"), Motion.Slide("new car", new(-32, 0), CarAlone)),
        Grouped(NightVeils.Build(left: .92f, leftWidth: 1100)), Grouped(_card.Build()),
        new SceneObject("continue") { Place.OnScreen(1433, 888, 410, 128), Continue.AddClick(Presenter.OnContinueButton), new Localized("lbl_continue_btn"), new Hotkey { Key = Key.Escape, PadButton = PadButton.East } },
    };

    public override void Repaint(CarUnlockScreenModel model)
    {
        _card.Object.SetActive(model.CurrentCar is not null);
        if (model.CurrentCar is { } car) _card.Show(car);
        if (Continue.Object.ActiveSelf == model.CanShowContinueButton) return;
        Continue.Object.SetActive(model.CanShowContinueButton);
        if (model.CanShowContinueButton) Interface.Current.Select(Continue);
    }

    private static SceneObject Grouped(SceneObject part)
    {
        part.Add(new UiGroup());
        return part;
    }
}
