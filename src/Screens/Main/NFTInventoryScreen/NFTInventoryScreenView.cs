using Vantra;
using Vantra.Ui;
using static QVX.UI.NFTInventoryScreenModel;

namespace QVX.UI;

public sealed class NFTInventoryScreenView : ScreenView<NFTInventoryScreenModel, NFTInventoryScreenPresenter>
{
    private readonly SceneObject _mainLoadingIndicator = new("waiting", active: false) { Place.OnScreen(448, 540, 120, 48, Align.TopLeft), new LoadingIndicator() };
    private readonly NftSparkInventoryView _sparks = new();

    public NftWorkshopInventoryView Workshops { get; } = new();
    public List<TabToggle> Toggles { get; private set; } = null!;

    public sealed class TabToggle
    {
        public required Tab Tab { get; init; }
        public required Toggle Toggle { get; init; }
        public required SceneObject Content { get; init; }
    }

    protected override SceneObject Build()
    {
        ToggleGroup group = new() { Rule = ToggleRule.NoneByCode };
        Toggle workshopsTab = new(), plugsTab = new();
        SceneObject workshopsContent = Workshops.Build(), plugsContent = _sparks.Build();
        var root = new SceneObject("Collection") { this };
        root.AddBlurredBackground(night: .6f, isLive: false);
        var tabs = TabTile.Column(group, TabTile.Build(workshopsTab, group, Icon.Workshop, "lbl_workshops"), TabTile.Build(plugsTab, group, Icon.Plug, "lbl_collection_plugs"));
        var content = new SceneObject("content") { Place.OnScreen(0, 0, 1920, 1080, Align.TopLeft), workshopsContent, plugsContent };
        foreach (var part in (SceneObject[])[tabs, KeyHint.ForTabs(group), content, _mainLoadingIndicator, new TopWidget().Build("lbl_menu_collection")]) root.Add(part);
        Toggles = [
            new() { Tab = Tab.Workshops, Toggle = workshopsTab, Content = workshopsContent },
            new() { Tab = Tab.Sparks, Toggle = plugsTab, Content = plugsContent },
        ];
        return Motion.Screen(root);
    }

    protected override void OnWake()
    {
        Workshops.Init(Presenter);
        _sparks.Init(Presenter);
        foreach (var tab in Toggles)
            tab.Toggle.SetAction(isOn =>
            {
                if (isOn) Presenter.SelectTab(tab.Tab); // its contents appear with the repaint
            });
    }

    /// <summary>Replaces the lists with the loading indicator.</summary>
    public void ShowLoading(bool isLoading)
    {
        _mainLoadingIndicator.SetActive(isLoading);
        if (!isLoading) return;
        UserInterface.Current.Select(Toggles[0].Toggle);
        Toggles[0].Toggle.SetSilently(true); // the list begins with it
        foreach (var tab in Toggles) tab.Content.SetActive(false);
    }

    public override void Repaint(NFTInventoryScreenModel model)
    {
        if (_mainLoadingIndicator.ActiveSelf) return;
        UpdateTabs(model);
        if (Workshops.Object.ActiveSelf) Workshops.Repaint(model);
        if (_sparks.Object.ActiveSelf) _sparks.Repaint(model);
    }

    public void UpdateTabs(NFTInventoryScreenModel model)
    {
        if (model.InstallingWorkshop) HideTabToggles(model.CurrentTab);
        else ShowTabToggles();
        SelectedCurrentTab(model.CurrentTab);
    }

    public void SelectedCurrentTab(Tab current)
    {
        foreach (var tab in Toggles)
        {
            tab.Toggle.SetSilently(tab.Tab == current);
            tab.Content.SetActive(tab.Tab == current);
        }
    }

    public void HideTabToggles(Tab enabledTab)
    {
        foreach (var tab in Toggles) tab.Toggle.Object.SetActive(tab.Tab == enabledTab);
    }

    public void ShowTabToggles()
    {
        foreach (var tab in Toggles) tab.Toggle.Object.SetActive(true);
    }
}
