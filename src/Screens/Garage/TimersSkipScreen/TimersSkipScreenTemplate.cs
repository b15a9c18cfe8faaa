using QVX.UI.TimersScreen.View;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.TimersScreen;

internal static class TimersSkipScreenTemplate
{
    [Address("Screens/TimersSkipScreen")]
    private static SceneObject Build()
    {
        TopWidget top = new();
        CarDescriptionView description = new();
        ReasonBox reason = new();
        TimersSkipItemView item = new();
        RowExit exit = new();
        var content = Place.Across(0, 0);
        SceneObject list = new("list")
        {
            Place.OnScreen(1404, 144, 468, 872, Align.MiddleRight), new Mask { Room = 32 }, new ScrollView { Content = content },
            new SceneObject("cars") { content, new Column { Padding = new(16, 0, 16, 0) }, new FitContent(), exit, item.Build() },
        };
        return Motion.Screen(new("Timers")
        {
            new TimersSkipScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName },
            new TimersSkipScreenView { Top = top, CarDescription = description, Reason = reason, List = list, Item = item, Exit = exit },
            NightVeils.Build(),
            description.Build(Place.OnScreen(64, 144, 436, 488)),
            reason.Build(Place.OnScreen(1420, 144, 436, 100)),
            list,
            top.Build("lbl_work_title"),
        });
    }
}
