using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The button to the upgrades, 436×88; shown while the player can afford one.</summary>
public sealed class UpgradeAvailableView : UiComponent
{
    private readonly Button _goToUpgradeScreenButton = new() { Icon = Icon.Upgrade, HasNews = true };

    public SceneObject Build(RectTransform place) =>
        new("upgrade available") { place, this, _goToUpgradeScreenButton, new Localized(LocalizationKey.Upgrade) };

    public void Setup(bool hasAnyAvailableUpgradesForPurchase, Action handleUpgradeButton)
    {
        Object.SetActive(hasAnyAvailableUpgradesForPurchase);
        _goToUpgradeScreenButton.SetAction(handleUpgradeButton);
    }
}
