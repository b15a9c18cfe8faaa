/*
 * Opens as ComingTemplate's placeholder page, titled "Rate Us Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class RateUsPopup : BaseScreen<RateUsPopup>
{
    [Address("Screens/RateUsPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new RateUsPopup());
}
