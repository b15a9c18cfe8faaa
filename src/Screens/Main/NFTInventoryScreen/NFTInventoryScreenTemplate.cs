using Vantra;
using Vantra.Ui;
using static QVX.UI.NFTInventoryScreenModel;

namespace QVX.UI;

internal static class NFTInventoryScreenTemplate
{
    [Address("Screens/NFTInventoryScreen")]
    private static SceneObject Build()
    {
        ToggleGroup group = new() { Rule = ToggleRule.NoneByCode };
        Toggle workshopsTab = new(), plugsTab = new();
        NftWorkshopInventoryView workshops = new();
        NftSparkInventoryView plugs = new();
        SceneObject workshopsContent = workshops.Build(), plugsContent = plugs.Build();
        SceneObject waiting = new("waiting", active: false) { Place.OnScreen(448, 540, 120, 48, Align.TopLeft), new Waiting() };
        var root = new SceneObject("Collection")
        {
            new NFTInventoryScreen(),
            new NFTInventoryScreenView
            {
                MainLoadingIndicator = waiting, Workshops = workshops, Sparks = plugs,
                Toggles =
                {
                    new() { Tab = Tab.Workshops, Toggle = workshopsTab, Content = workshopsContent },
                    new() { Tab = Tab.Sparks, Toggle = plugsTab, Content = plugsContent },
                },
            },
        };
        root.AddBlurredGround(night: .6f, isLive: false);
        var tabs = TabTile.Column(group, TabTile.Build(workshopsTab, group, Icon.Workshop, "lbl_workshops"), TabTile.Build(plugsTab, group, Icon.Plug, "lbl_collection_plugs"));
        var content = new SceneObject("content") { Place.OnScreen(0, 0, 1920, 1080, Align.TopLeft), workshopsContent, plugsContent };
        foreach (var part in (SceneObject[])[tabs, content, waiting, new TopWidget().Build("lbl_menu_collection")]) root.Add(part);
        return Motion.Screen(root);
    }
}
