using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

internal static partial class InterfaceSounds
{
    private static readonly SoundEvent[] Upgrades =
    [
        Press(EventNames.UpgradeEngine, UpgradeCues.Engine), Press(EventNames.UpgradeDrivetrain, UpgradeCues.Drivetrain),
        Press(EventNames.UpgradeTyres, UpgradeCues.Tyres), Press(EventNames.UpgradeWeight, UpgradeCues.Weight),
        Press(EventNames.UpgradeNitro, UpgradeCues.Nitro),
    ];
}

public static partial class EventNames
{
    public const string UpgradeEngine = "ui_upgrade_engine", UpgradeDrivetrain = "ui_upgrade_drivetrain", UpgradeTyres = "ui_upgrade_tires",
        UpgradeWeight = "ui_upgrade_weight", UpgradeNitro = "ui_upgrade_nitro";
}
