using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>A popup over a scene and a made-up screen, both blurred behind it.</summary>
internal static class BlurPage
{
    [Address("Gallery/Blur")]
    private static SceneObject[] Build() => OpensInGarage(
        () =>
        {
            ConfirmPopup.Open(LocalizationKey.ConnectionErrorInfo, "lbl_try_again_btn", isCancelAvailable: false);
            return Task.CompletedTask;
        },
        new SceneObject("title") { Place.At(64, 32, 420, 64), new Label { Text = "Garage", Role = Style.Title } },
        new SceneObject("card") { Place.At(64, 144, 436, 480), new Panel() },
        new SceneObject("race") { Place.At(1430, 890, 416, 128), new Button { Text = "Race", Role = Style.Primary } });
}
