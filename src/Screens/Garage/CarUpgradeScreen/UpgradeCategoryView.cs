using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A kind of upgrade, 210×152: how much of it is in, and whether more can be had now.</summary>
public sealed class UpgradeCategoryView : UiComponent
{
    [Authored] public UpgradeType UpgradeType { get; private set; }
    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public Image Icon { get; private set; } = null!;
    [Authored] public Label Count { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Marks Steps { get; private set; } = null!;
    [Authored] public SceneObject UpgradeFlag { get; private set; } = null!;
    [Authored] public Countdown Time { get; private set; } = null!;

    public SceneObject Build(float x, UpgradeType type)
    {
        (UpgradeType, Button, Icon, Time) = (type, new() { Role = Style.Tile }, new(), new());
        (Count, Title) = (new() { Role = Style.MediumAmount, Align = Align.MiddleRight }, new() { Role = Style.TileTitle, Fit = TextFit.Shrink });
        Steps = new() { Gap = 4 };
        UpgradeFlag = new("news", active: false) { Place.At(78, 30, 20, 20), new NewsDot() };
        return new($"{type}")
        {
            Place.OnScreen(x, 864, 210, 152), this, Button,
            new SceneObject("icon") { Place.At(20, 18, 44, 44), Icon }, UpgradeFlag,
            new SceneObject("count") { Place.At(100, 16, 90, 48), Count },
            new SceneObject("name") { Place.At(20, 78, 170, 40), Title, new Localized() },
            Time.Build(Place.At(100, 16, 90, 48), Style.TinyAmount),
            new SceneObject("steps") { Place.At(20, 126, 170, 8), Steps },
        };
    }

    public void Repaint(UpgradeCategoryViewModel model, bool isSelected)
    {
        Object.SetActive(model.CurrentUpgrade is not null);
        if (model.CurrentUpgrade is not { } upgrade) return;
        var isInstalling = upgrade.IsInstalling;
        Button.IsChosen = isSelected;
        (Icon.Sprite, Icon.OwnColor) = (upgrade.Icon, isSelected ? Style.Go : null);
        Title.Localize(upgrade.Balance.Base.NameId);
        Count.Text = Share.Format(model.CurrentCount, $"/{model.TotalCount}");
        (Steps.Count, Steps.MarkWidth) = (model.TotalCount, (170 + Steps.Gap) / model.TotalCount - Steps.Gap);
        Steps.Lit = model.CurrentCount + (isInstalling ? .5f : 0);
        UpgradeFlag.SetActive(!isSelected && upgrade.GetState(isStarting: false) == UpgradePanelState.Ready && upgrade.CanPurchase);
        Count.Enabled = !isInstalling; // the time stands in its place, and the steps tell the count as well
        Time.Object.SetActive(isInstalling);
        if (isInstalling) Time.Show(upgrade.InstallationEnd);
    }
}
