using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Leads to the upgrades while the player can pay for one, 436×88.</summary>
public sealed class UpgradeAvailableView : UiComponent
{
    [Authored] public Button GoToUpgradeScreenButton { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        GoToUpgradeScreenButton = new() { Icon = Icon.Upgrade, HasNews = true };
        return new("upgrade available") { place, this, GoToUpgradeScreenButton, new Localized(LocalizationKey.Upgrade) };
    }

    public void Setup(bool hasAnyAvailableUpgradesForPurchase, Action handleUpgradeButton)
    {
        Object.SetActive(hasAnyAvailableUpgradesForPurchase);
        GoToUpgradeScreenButton.SetAction(handleUpgradeButton);
    }
}
