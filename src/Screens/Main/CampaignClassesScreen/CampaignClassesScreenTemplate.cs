using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CampaignClassesScreenTemplate
{
    [Address("Screens/CampaignClassesScreen")]
    private static SceneObject Build()
    {
        Button change = new() { Icon = Icon.Swap };
        ClassTileView tile = new();
        return Motion.Screen(new("Campaign")
        {
            new CampaignClassesScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }, new InTheNight(),
            new CampaignClassesScreenView { ChangeCar = change, Tile = tile },
            new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
            new SceneObject("change car") { Place.OnScreen(526, 168, 376, 88), change, new Localized("lbl_quick_change") },
            ScrollStrip.Build(Place.OnScreen(64, 296, 1792, ClassTileView.Height), spacing: 18, out _, tile.Build()),
            new TopWidget().Build("mode_campaign"),
        });
    }
}
