using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Icons of spark plug and workshop tokens in the colours of their rarity, for reward cards.</summary>
internal static class TokenIcons
{
    [Address("SPIcons/IconSPCommon")] private static Sprite CommonPlug => Plug(1);
    [Address("SPIcons/IconSPRare")] private static Sprite RarePlug => Plug(2);
    [Address("SPIcons/IconSPEpic")] private static Sprite EpicPlug => Plug(3);
    [Address("SPIcons/IconSPLegendary")] private static Sprite LegendaryPlug => Plug(4);
    [Address("SPIcons/IconSPOrvane")] private static Sprite OneOffPlug => Plug(5);
    [Address("SPIcons/IconModifier")] private static Sprite Modifier => new NamedSprite("modifier", Icon.Plug) { Tint = Color.Parse("#37D6B4") };

    [Address("Common/Upgrade")] private static Sprite CommonUpgrade => Workshop(1);
    [Address("Common/Maintenance")] private static Sprite CommonMaintenance => Workshop(1);
    [Address("Common/Customization")] private static Sprite CommonCustomization => Workshop(1);
    [Address("Rare/Upgrade")] private static Sprite RareUpgrade => Workshop(2);
    [Address("Rare/Maintenance")] private static Sprite RareMaintenance => Workshop(2);
    [Address("Rare/Customization")] private static Sprite RareCustomization => Workshop(2);
    [Address("Epic/Upgrade")] private static Sprite EpicUpgrade => Workshop(3);
    [Address("Epic/Maintenance")] private static Sprite EpicMaintenance => Workshop(3);
    [Address("Epic/Customization")] private static Sprite EpicCustomization => Workshop(3);
    [Address("Legendary/Upgrade")] private static Sprite LegendaryUpgrade => Workshop(4);
    [Address("Legendary/Maintenance")] private static Sprite LegendaryMaintenance => Workshop(4);
    [Address("Legendary/Customization")] private static Sprite LegendaryCustomization => Workshop(4);

    private static NamedSprite Plug(int marks) => new("plug", Icon.Plug) { Tint = TierColors.Rarity(marks) };
    private static NamedSprite Workshop(int marks) => new("workshop", Icon.Workshop) { Tint = TierColors.Rarity(marks) };
}
