using Vantra;

namespace QVX.Tutorial;

/// <summary>The first race as the game ships it.</summary>
internal static class TutorialAssets
{
    [Address(TutorialSettingsAsset.ResourceTutorialSettings)]
    private static TutorialSettingsAsset Settings => new()
    {
        Settings = new(),
        Race = new() { HasBurnout = true },
        Car = new() { CarAsset = "kettra_boxen", Upgrades = QVX.Race.RaceCarUpgradeParams.DefaultNitro },
    };
}
