using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The tile of a kind of upgrade, 210×152: how many are installed, and whether one can be bought now.</summary>
public sealed class UpgradeCategoryView : UiComponent
{
    private readonly Label _title = new() { Role = Style.TileTitle, Fit = TextFit.Shrink };
    private readonly Marks _steps = new() { Gap = 4 };
    private readonly SceneObject _upgradeFlag = new("news", active: false) { Place.At(78, 30, 20, 20), new NewsDot() };

    public UpgradeType UpgradeType { get; private set; }
    public Button Button { get; } = new() { Role = Style.Tile };
    public Image Icon { get; } = new();
    public Label Count { get; } = new() { Role = Style.MediumAmount, Align = Align.MiddleRight };
    public Countdown Time { get; } = new();

    public SceneObject Build(float x, UpgradeType type)
    {
        UpgradeType = type;
        return new($"{type}")
        {
            Place.OnScreen(x, 864, 210, 152), this, Button,
            new SceneObject("icon") { Place.At(20, 18, 44, 44), Icon }, _upgradeFlag,
            new SceneObject("count") { Place.At(100, 16, 90, 48), Count },
            new SceneObject("name") { Place.At(20, 78, 170, 40), _title, new Localized() },
            Time.Build(Place.At(100, 16, 90, 48), Style.TinyAmount),
            new SceneObject("steps") { Place.At(20, 126, 170, 8), _steps },
        };
    }

    public void Repaint(UpgradeCategoryViewModel model, bool isSelected)
    {
        Object.SetActive(model.CurrentUpgrade is not null);
        if (model.CurrentUpgrade is not { } upgrade) return;
        var isInstalling = upgrade.IsInstalling;
        Button.IsChosen = isSelected;
        (Icon.Sprite, Icon.OwnColor) = (upgrade.Icon, isSelected ? Style.Go : null);
        _title.Localize(upgrade.Balance.Base.NameId);
        Count.Text = FractionText.Format(model.CurrentCount, $"/{model.TotalCount}");
        (_steps.Count, _steps.MarkWidth) = (model.TotalCount, (170 + _steps.Gap) / model.TotalCount - _steps.Gap);
        _steps.Lit = model.CurrentCount + (isInstalling ? .5f : 0);
        _upgradeFlag.SetActive(!isSelected && upgrade.IsReady);
        Count.Enabled = !isInstalling; // the time takes its place, and the marks show the count too
        Time.Object.SetActive(isInstalling);
        if (isInstalling) Time.Show(upgrade.InstallationEnd);
    }
}
