using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class NftWorkshopInfoPopupTemplate
{
    [Address("Screens/NftWorkshopInfoPopup")]
    private static SceneObject Build()
    {
        Gradient picture = new() { Radius = 10, IsUpright = true };
        Label title = new() { Role = Style.Headline, Fit = TextFit.Shrink },
            origin = new() { Role = Style.Body, Color = Style.SecondText, HasMarkup = false, Fit = TextFit.Shrink };
        Label bonus = new() { Role = Style.RowTitle, Color = Style.Go }, cars = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true };
        Marks rarity = new();
        Button close = new() { Role = Style.Tool, Icon = Icon.Cross };
        NftWorkshopInfoRow row = new();
        return PopupFrame.Build(
            new("WorkshopInfo")
            {
                new NftWorkshopInfoPopup
                {
                    Options = { OpenAsPopup = true }, Picture = picture, Title = title, Rarity = rarity, Origin = origin, Bonus = bonus, Row = row, Cars = cars,
                    CloseButton = close,
                },
            },
            1000,
            new SceneObject("head")
            {
                Place.Size(height: 144), new SceneObject("picture")
                {
                    Place.At(0, 0, 144, 144), picture,
                    new SceneObject("icon") { Place.Middle(84, 84), new Image { Sprite = Icon.Workshop, Color = Style.Ink } },
                },
                new SceneObject("title") { Place.At(176, 2, 640, 80), title, new Localized() }, new SceneObject("rarity") { Place.At(176, 98, 120, 8), rarity },
                new SceneObject("origin") { Place.At(330, 84, 560, 36), origin }, new SceneObject("close") { Place.At(0, 0, 64, 64, Align.TopRight), close },
            },
            new SceneObject("bonus") { Place.Size(height: 88), new Panel { Role = SocialPieces.FactBox }, new SceneObject("text") { Place.Fill(28, 0, 28), bonus } },
            new SceneObject("jobs")
            {
                new Column { Stretches = true },
                new SceneObject("heads")
                {
                    Place.Size(height: 36), Head("lbl_club_costs", Place.At(NftWorkshopInfoRow.CostsEnd - 240, 0, 240, 30)),
                    Head("lbl_club_speed", Place.At(NftWorkshopInfoRow.SpeedEnd - 200, 0, 200, 30)), Head("lbl_workshop_slots", Place.At(0, 0, 200, 30, Align.TopRight)),
                },
                row.Build(),
            },
            new SceneObject("cars") { cars });
    }

    private static SceneObject Head(string key, RectTransform place) =>
        new(key) { place, new Label { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight, Fit = TextFit.Shrink }, new Localized(key) };
}
