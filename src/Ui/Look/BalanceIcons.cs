using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The icons that configuration records refer to. Icons of currencies have the names of their wiki entries, which are looked up
/// by them.
/// </summary>
internal static class BalanceIcons
{
    [Address("Icons/Icon_SoftCoin")] private static Sprite SoftCoin => new NamedSprite("Icon_SoftCoin", Icon.CoinSoft);
    [Address("Icons/Icon_HardCoin")] private static Sprite HardCoin => new NamedSprite("Icon_HardCoin", Icon.CoinHard);
    [Address("Icons/Icon_NitroCoin")] private static Sprite NitroCoin => new NamedSprite("Icon_NitroCoin", Icon.CoinNitro);
    [Address("Icons/Icon_GearCoin")] private static Sprite GearCoin => new NamedSprite("Icon_GearCoin", Icon.CoinGear);
    [Address("Icons/Icon_UpgradeCoin1")] private static Sprite UpgradeCoin1 => new NamedSprite("Icon_UpgradeCoin1", Icon.CoinEngine);
    [Address("Icons/Icon_UpgradeCoin2")] private static Sprite UpgradeCoin2 => new NamedSprite("Icon_UpgradeCoin2", Icon.CoinDrivetrain);
    [Address("Icons/Icon_UpgradeCoin3")] private static Sprite UpgradeCoin3 => new NamedSprite("Icon_UpgradeCoin3", Icon.CoinTyres);
    [Address("Icons/Icon_UpgradeCoin4")] private static Sprite UpgradeCoin4 => new NamedSprite("Icon_UpgradeCoin4", Icon.CoinWeight);
    [Address("Icons/Icon_UpgradeCoin5")] private static Sprite UpgradeCoin5 => new NamedSprite("Icon_UpgradeCoin5", Icon.CoinNitro);
    [Address("Icons/Icon_VoucherSpeed")] private static Sprite VoucherSpeed => new NamedSprite("Icon_VoucherSpeed", Icon.VoucherSpeed);
    [Address("Icons/Icon_VoucherTorque")] private static Sprite VoucherTorque => new NamedSprite("Icon_VoucherTorque", Icon.VoucherTorque);
    [Address("Icons/Icon_Activity")] private static Sprite Activity => new NamedSprite("Icon_Activity", Icon.Target);
    // Both share one wiki entry.
    [Address("Icons/Icon_Ticket1")] private static Sprite DuelTicket => new NamedSprite("Icon_Ticket2", Icon.DuelTicket);
    [Address("Icons/Icon_Ticket2")] private static Sprite DivisionTicket => new NamedSprite("Icon_Ticket2", Icon.Ticket);
    [Address("Icons/Icon_NFT")] private static Sprite Token => new NamedSprite("Icon_NFT", Icon.Token);
    [Address("Icons/Icon_NFT_Limited")] private static Sprite LimitedToken => new NamedSprite("Icon_NFT_Limited", Icon.Limited);

    [Address("Icons/Icon_DivisionD")] private static Sprite PointsD => Points("D", 0);
    [Address("Icons/Icon_DivisionC")] private static Sprite PointsC => Points("C", 1);
    [Address("Icons/Icon_DivisionB")] private static Sprite PointsB => Points("B", 2);
    [Address("Icons/Icon_DivisionA")] private static Sprite PointsA => Points("A", 3);
    [Address("Icons/Icon_DivisionS")] private static Sprite PointsS => Points("S", 4);

    [Address("Icons/Upgrades/Engine")] private static Sprite Engine => Icon.Engine;
    [Address("Icons/Upgrades/DriveTrain")] private static Sprite DriveTrain => Icon.Drivetrain;
    [Address("Icons/Upgrades/Tires")] private static Sprite Tires => Icon.Tyre;
    [Address("Icons/Upgrades/Weight")] private static Sprite Weight => Icon.Weight;
    [Address("Icons/Upgrades/Q2Z")] private static Sprite Nitro => Icon.Nitro;

    [Address("Icons/Modes/Campaign")] private static Sprite Campaign => Icon.Flag;
    [Address("Icons/Modes/Practice")] private static Sprite Practice => Icon.Repeat;
    [Address("Icons/Modes/Divisions")] private static Sprite Divisions => Icon.Medal;
    [Address("Icons/Modes/Duel")] private static Sprite Duel => Icon.Swap;
    [Address("Icons/Modes/Stakes")] private static Sprite Stakes => Icon.CoinSoft;
    [Address("Icons/Modes/Cup")] private static Sprite Cup => Icon.Trophy;
    [Address("Icons/Modes/Test")] private static Sprite Test => Icon.Tune;
    [Address("Icons/Modes/Free")] private static Sprite Free => Icon.Car;

    private static Sprite Points(string carClass, int index) =>
        new NamedSprite($"Icon_Division{carClass}", Icon.Medal) { Tint = TierColors.CarClass(index) };
}
