using Vantra;

namespace QVX.Tutorial;

/// <summary>The first race as the game ships it.</summary>
internal static class TutorialAssets
{
    [Address(TutorialSettingsAsset.ResourceTutorialSettings)]
    private static TutorialSettingsAsset Settings => new()
    {
        Settings = new(),
        Race = new() { SceneName = "RaceDownTownNight", ItsRain = true, HasBurnout = true }, // the wet street of the title
        Car = new() { CarAsset = "kettra_boxen", Upgrades = QVX.Race.RaceCarUpgradeParams.DefaultNitro },
    };
}
