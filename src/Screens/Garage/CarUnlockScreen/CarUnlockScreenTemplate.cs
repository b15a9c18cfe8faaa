using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CarUnlockScreenTemplate
{
    /// <summary>First the car alone, while the camera comes round it.</summary>
    private const float CarAlone = .9f;

    [Address("Screens/CarUnlockScreen")]
    private static SceneObject Build()
    {
        NewCarCard card = new();
        Button next = new() { Role = Style.Primary };
        return new("NewCar")
        {
            new CarUnlockScreen { Options = { AdditiveScene = SceneLoader.UnlockSceneName, DontBlockInputOnShowAnimation = true, DontProceedBackButton = true } },
            new CarUnlockScreenView { Card = card, Continue = next },
            Motion.ShowAndHide(.16f, Motion.Fade("night"), Motion.Slide("new car", new(-32, 0), CarAlone)),
            Grouped(NightVeils.Build(left: .92f, leftWidth: 1100)), Grouped(card.Build()),
            new SceneObject("continue") { Place.OnScreen(1433, 888, 410, 128), next, new Localized("lbl_continue_btn"), new Hotkey { Key = Key.Escape, PadButton = PadButton.East } },
        };
    }

    private static SceneObject Grouped(SceneObject part)
    {
        part.Add(new UiGroup());
        return part;
    }
}
