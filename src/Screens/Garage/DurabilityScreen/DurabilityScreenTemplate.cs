using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class DurabilityScreenTemplate
{
    [Address("Screens/DurabilityScreen")]
    private static SceneObject Build()
    {
        TopWidget top = new();
        UICar car = new();
        DurabilityPercentView condition = new();
        PremiumServicePanelView premium = new();
        BasicServicePanelView basic = new();
        RunningServiceView running = new();
        SceneObject likeNew = new("like new", active: false)
        {
            Place.OnScreen(1420, 144, 436, 236), new Panel(),
            new SceneObject("disc") { Place.At(182, 40, 72, 72), new Panel { Role = new() { Fill = Style.Good.WithAlpha(.14f), Radius = 36 } } },
            new SceneObject("tick") { Place.At(200, 58, 36, 36), new Image { Sprite = Icon.Check, Color = Style.Good } },
            new SceneObject("title") { Place.At(28, 136, 380, 48), new Label { Role = Style.CardName, Align = Align.Center, Fit = TextFit.Shrink }, new Localized("lbl_service_new") },
        };
        return Motion.Screen(new("Service")
        {
            new DurabilityScreen(), new CarUpgradeFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName },
            new DurabilityScreenView { Top = top, Car = car, Condition = condition, Premium = premium, Basic = basic, Running = running, LikeNew = likeNew },
            NightVeils.Build(),
            car.BuildHead(Place.OnScreen(64, 144, 436, 112)), condition.Build(Place.OnScreen(64, 272, 436, 372)),
            premium.Build(1420, 144), basic.Build(1420, 580), running.Build(Place.OnScreen(1420, 144, 436, 440)), likeNew,
            top.Build(LocalizationKey.Service),
        });
    }
}
