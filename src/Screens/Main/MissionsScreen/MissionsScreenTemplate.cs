using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class MissionsScreenTemplate
{
    [Address("Screens/MissionsScreen")]
    private static SceneObject Build()
    {
        DailyMissionsProgressView day = new();
        MissionItemView item = new();
        SceneObject waiting = new("waiting") { Place.Fill(), new Waiting() }, empty = EmptyState.Build(Place.Fill(), Icon.Trophy, "lbl_missions_empty");
        var content = Place.Across(0, 0);
        return Motion.Screen(new("Missions")
        {
            new MissionsScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }, new InTheNight(),
            new MissionsScreenView { DailyMissionsProgress = day, Item = item, Waiting = waiting, Empty = empty },
            day.Build(Place.OnScreen(64, 144, 1792, 200)),
            new SceneObject("missions")
            {
                Place.OnScreen(64, 368, 1792, 712), new Mask { Room = 48, SoftEnd = 96 }, new ScrollView { Content = content },
                new SceneObject("rows")
                {
                    content, new Grid { CellSize = new(MissionItemView.Width, MissionItemView.Height), Columns = 2, Spacing = 16, Padding = new(0, 0, 0, 64) }, new FitContent(), item.Build(),
                },
                waiting, empty,
            },
            new TopWidget().Build("lbl_menu_missions"),
        });
    }
}
