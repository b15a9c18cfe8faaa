using Vantra;
using Vantra.Ui;
using static QVX.UI.NFTInventoryScreenModel;

namespace QVX.UI;

public sealed class NFTInventoryScreenView : ScreenView<NFTInventoryScreenModel>
{
    [Authored]
    public sealed class TabToggle
    {
        public required Tab Tab { get; init; }
        public required Toggle Toggle { get; init; }
        public required SceneObject Content { get; init; }
    }

    [Authored] public required SceneObject MainLoadingIndicator { get; init; }
    [Authored] public required NftWorkshopInventoryView Workshops { get; init; }
    [Authored] public required NftSparkInventoryView Sparks { get; init; }
    [Authored] public List<TabToggle> Toggles { get; } = [];

    public void Init(NFTInventoryScreenPresenter presenter)
    {
        Workshops.Init(presenter);
        Sparks.Init(presenter);
        foreach (var tab in Toggles)
            tab.Toggle.SetAction(isOn =>
            {
                tab.Content.SetActive(isOn);
                if (isOn) presenter.SelectTab(tab.Tab);
            });
    }

    /// <summary>In the place of the lists.</summary>
    public void ShowLoading(bool isLoading)
    {
        MainLoadingIndicator.SetActive(isLoading);
        if (!isLoading) return;
        GameLoop.Current.Part<Interface>().Select(Toggles[0].Toggle);
        foreach (var tab in Toggles) tab.Content.SetActive(false);
    }

    public override void Repaint(NFTInventoryScreenModel model)
    {
        if (MainLoadingIndicator.ActiveSelf) return;
        UpdateTabs(model);
        if (Workshops.Object.ActiveSelf) Workshops.Repaint(model);
        if (Sparks.Object.ActiveSelf) Sparks.Repaint(model);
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
