using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CampaignChaptersScreenTemplate
{
    [Address("Screens/CampaignChaptersScreen")]
    private static SceneObject Build()
    {
        TopWidget top = new();
        Label title = new() { Role = Style.PanelCaption, Color = Style.SecondText }, progress = new() { Role = Style.Figure };
        ProgressBar bar = new();
        RewardLine rewards = new();
        ChapterTileView tile = new();
        var strip = ScrollStrip.Build(Place.OnScreen(64, 296, 1792, ChapterTileView.Height), spacing: 16, out _, tile.Build());
        return Motion.Screen(new("Chapters")
        {
            new CampaignChaptersScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }, new InTheNight(),
            new CampaignChaptersScreenView
            {
                Top = top, Title = title, Progress = progress, Bar = bar, Rewards = rewards, Scroll = strip.Get<ScrollView>()!, Tile = tile,
            },
            new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
            new SceneObject("class")
            {
                Place.OnScreen(516, 144, 1340, 136), new Panel(),
                new SceneObject("title") { Place.At(28, 18, 700, 24), title, new Localized() },
                new SceneObject("progress") { Place.At(28, 42, 300, 56), progress },
                new SceneObject("bar") { Place.At(28, 105, 800, 10), bar },
                new SceneObject("for it") { Place.At(900, 18, 412, 24), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_campaign_class_reward") },
                rewards.Build(Place.At(900, 56, 412, 56), Style.Amount, spacing: 48),
            },
            strip,
            top.Build(),
        });
    }
}
