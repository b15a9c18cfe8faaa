using QVX.SerializationData.Balance.Impl;
using QVX.Sound;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Gives the button the sound of the part that it installs.</summary>
public sealed class CarUpgradeButtonSound : UiComponent
{
    public void SetUpgradeType(UpgradeType type) => Get<UIClickSound>()!.Clip = type switch
    {
        UpgradeType.Engine => EventNames.UpgradeEngine,
        UpgradeType.DriveTrain => EventNames.UpgradeDrivetrain,
        UpgradeType.Tires => EventNames.UpgradeTyres,
        UpgradeType.Weight => EventNames.UpgradeWeight,
        _ => EventNames.UpgradeNitro,
    };
}
