using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CarUnlockScreenView : ScreenView<CarUnlockScreenModel>
{
    [Authored] public required NewCarCard Card { get; init; }
    [Authored] public required Button Continue { get; init; }

    public void Init(CarUnlockScreenPresenter presenter) => Continue.AddClick(presenter.OnContinueButton);

    public override void Repaint(CarUnlockScreenModel model)
    {
        Card.Object.SetActive(model.CurrentCar is not null);
        if (model.CurrentCar is { } car) Card.Show(car);
        if (Continue.Object.ActiveSelf == model.CanShowContinueButton) return;
        Continue.Object.SetActive(model.CanShowContinueButton);
        if (model.CanShowContinueButton) GameLoop.Current.Part<Interface>().Select(Continue);
    }
}
