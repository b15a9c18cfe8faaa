using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CampaignRacesScreenTemplate
{
    [Address("Screens/CampaignRacesScreen")]
    private static SceneObject Build()
    {
        StreetView street = new();
        Label number = new() { Role = Style.Headline, Color = Style.SecondText }, title = new() { Role = Style.Headline, Fit = TextFit.Shrink };
        Label progress = new() { Role = Style.SmallAmount };
        Image mark = new() { Leans = true, Radius = 2 };
        RaceTileView tile = new();
        RaceDetailedDataView details = new();
        var strip = ScrollStrip.Build(Place.OnScreen(64, 864, 1340, RaceTileView.Height), spacing: 16, out _, tile.Build());
        return Motion.Screen(new("Races")
        {
            new CampaignRacesScreen(), new InTheNight(),
            new CampaignRacesScreenView
            {
                Street = street, Number = number, Title = title, Progress = progress, Mark = mark, Scroll = strip.Get<ScrollView>()!, Tile = tile, Details = details,
            },
            street.Build(),
            new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
            new SceneObject("chapter")
            {
                Place.OnScreen(532, 144, 860, 120),
                new SceneObject("number") { Place.At(0, 6, 84, 72), number }, new SceneObject("title") { Place.At(92, 6, 768, 72), title, new Localized() },
                new SceneObject("progress")
                {
                    Place.At(2, 84, 858, 36), new Row { Spacing = 8 },
                    new SceneObject("marks") { Place.Size(height: 12), new Row { Spacing = 8 }, new SceneObject("mark") { Place.Size(64, 12), mark } },
                    new SceneObject("share") { Place.Size(120, 36), new SceneObject("text") { Place.Fill(left: 16), progress } },
                },
            },
            strip,
            details.Build(Place.OnScreen(1420, 144, 436, 872)),
            new TopWidget().Build("mode_campaign"),
        });
    }
}
