using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The game's icons, accessed like those of the engine: <c>Icon.Engine</c>. Each area of the game has its own file next to this one.</summary>
public static partial class GameIcons
{
    private static readonly Icon UpgradeDrawing = new("upgrade", "M5.5 12.5 12 6l6.5 6.5M5.5 19 12 12.5 18.5 19");
    private static readonly Icon CarDrawing = new("car", "M4.7 16H2.8v-2.8l2.7-1.2L8.6 8h6.2l3.7 3.8 2.7.9V16h-1.7M9.3 16h5.4M9.3 16a2.3 2.3 0 1 1-4.6 0 2.3 2.3 0 0 1 4.6 0zM19.3 16a2.3 2.3 0 1 1-4.6 0 2.3 2.3 0 0 1 4.6 0z");
    private static readonly Icon PaintDrawing = new("paint", "M12 3.5c3.4 4.2 5.7 7.1 5.7 10.4a5.7 5.7 0 0 1-11.4 0c0-3.3 2.3-6.2 5.7-10.4zM9.3 14.3a2.8 2.8 0 0 0 2.5 2.7");
    private static readonly Icon TuneDrawing = new("tune", "M4 7h8M17 7h3M4 12h2M11 12h9M4 17h8M17 17h3M17 7a2.2 2.2 0 1 1-4.4 0A2.2 2.2 0 0 1 17 7zM10.7 12a2.2 2.2 0 1 1-4.4 0 2.2 2.2 0 0 1 4.4 0zM17 17a2.2 2.2 0 1 1-4.4 0 2.2 2.2 0 0 1 4.4 0z");
    private static readonly Icon ServiceDrawing = new("service", "M20.3 7.3a5.2 5.2 0 0 1-6.9 6L7.2 19.5a2.05 2.05 0 0 1-2.9-2.9l6.2-6.2a5.2 5.2 0 0 1 6.2-6.8l-3 3 .5 2.9 2.9.5z");
    private static readonly Icon KeyDrawing = new("key", "M11.8 15.3a3.9 3.9 0 1 1-7.8 0 3.9 3.9 0 0 1 7.8 0zM10.7 12.5 19.5 3.7M15.5 7.7l2.8 2.8");
    private static readonly Icon ClubDrawing = new("club", "M12 3l8 3v5.5c0 4.7-3.2 7.9-8 9.5-4.8-1.6-8-4.8-8-9.5V6zM8.5 13l3.5-3.5 3.5 3.5");
    private static readonly Icon PedalDrawing = new("pedal", "M8.5 3.5h7l1.5 14h-10zM9.5 8h5M9.2 12h5.6M5 20.5h14");
    private static readonly Icon ShiftDrawing = new("shift", "M5 15.5 12 8.5l7 7");
    private static readonly Icon TractionDrawing = new("traction", "M7.5 9.5 9 5h6l1.5 4.5M5.5 9.5h13v5.5h-13zM7.5 17.5c1.8 1.2-1.8 2.3 0 3.5M15.5 17.5c1.8 1.2-1.8 2.3 0 3.5");
    private static readonly Icon RainDrawing = new("rain", "M7.2 14.5a4.2 4.2 0 0 1 .3-8.4 5 5 0 0 1 9.5 1.2 3.6 3.6 0 0 1 0 7.2M8.5 17.5l-1 3M12.5 17.5l-1 3M16.5 17.5l-1 3");
    private static readonly Icon EngineDrawing = new("engine", "M8 9V6.5h6M11 6.5V9M3 10.5v6M3 13.5h2.5M5.5 9.5H14l2.5 2.5H20v6h-2.5L15.5 20H8.5l-3-3z");
    private static readonly Icon DrivetrainDrawing = new("drivetrain", "M4 5.5v13M20 5.5v13M4 12h4M16 12h4M16 12a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM12 8V4");
    private static readonly Icon TyreDrawing = new("tyre", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM16 12a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM12 8V3.5M12 20.5V16M8 12H3.5M20.5 12H16");
    private static readonly Icon WeightDrawing = new("weight", "M6.8 9.5h10.4L19.5 20h-15zM14.8 6.7a2.8 2.8 0 1 1-5.6 0 2.8 2.8 0 0 1 5.6 0z");
    private static readonly Icon NitroDrawing = new("nitro", "M7.5 10.5a2.5 2.5 0 0 1 2.5-2.5h4a2.5 2.5 0 0 1 2.5 2.5V21h-9zM10.5 8V5.5h3V8M9 3h6M12.8 11l-2.3 3.7h3L11.2 18.3");

    private static readonly Icon CoinSoftDrawing = new("coin-soft",
        new("M22 12a10 10 0 1 1-20 0 10 10 0 0 1 20 0z", Fill: Color.Parse("#FFC845")),
        new("M19.6 12a7.6 7.6 0 1 1-15.2 0 7.6 7.6 0 0 1 15.2 0z", Stroke: Style.Ink.WithAlpha(.35f), Width: 1.2f),
        new("M9.2 16 10.8 8M13.2 16 14.8 8", Stroke: Style.Ink, Width: 2.2f));

    private static readonly Icon CoinHardDrawing = new("coin-hard",
        new("M7 3.5h10l5 6.2L12 21.5 2 9.7z", Fill: Color.Parse("#B79CFF"), Stroke: Color.Parse("#B79CFF"), Width: 1),
        new("M2.5 9.7h19M8.5 9.7 12 20.5l3.5-10.8L12 4z", Stroke: Style.Ink.WithAlpha(.55f), Width: 1.4f));

    private static readonly Icon
        TicketDrawing = TicketOf("ticket", "#FF9A62", "M12.8 15 14 9M16.3 15l1.2-6"),
        DuelTicketDrawing = TicketOf("duel-ticket", "#F27BB8", "M12.8 9l4.4 6M17.2 9l-4.4 6");

    private static readonly Icon CoinGearDrawing = new("coin-gear",
        new("M22 12a10 10 0 1 1-20 0 10 10 0 0 1 20 0z", Fill: Style.SecondText),
        new("M12 9.2a2.8 2.8 0 1 0 0 5.6 2.8 2.8 0 0 0 0-5.6z", Stroke: Style.Ink, Width: 2),
        new("M12 5.5v2M12 16.5v2M5.5 12h2M16.5 12h2M7.4 7.4l1.4 1.4M15.2 15.2l1.4 1.4M16.6 7.4l-1.4 1.4M8.8 15.2l-1.4 1.4",
            Stroke: Style.Ink, Width: 2.2f));

    private static readonly Icon
        CoinEngineDrawing = UpgradeCoin("coin-engine", "#FF8A4C"),
        CoinDrivetrainDrawing = UpgradeCoin("coin-drivetrain", "#4DE39A"),
        CoinTyresDrawing = UpgradeCoin("coin-tyres", "#5BA7FF"),
        CoinWeightDrawing = UpgradeCoin("coin-weight", "#C08BFF"),
        CoinNitroDrawing = UpgradeCoin("coin-nitro", "#2BD9FF");

    private static readonly Icon
        VoucherSpeedDrawing = Voucher("voucher-speed", "#FF5FA8", "M12 14.5 15.5 9M7 15.5a5.5 5.5 0 1 1 10 0"),
        VoucherTorqueDrawing = Voucher("voucher-torque", "#FF7A45", "M16.3 9.2A5 5 0 1 0 17 12.5M17.2 6.6v3h-3"),
        TokenDrawing = Voucher("token", "#F5F8FB", "M12 7.5 16.5 12 12 16.5 7.5 12z"),
        LimitedDrawing = Voucher("limited", "#FFB52E", "M12 7.2l1.5 3 3.3.5-2.4 2.3.6 3.3-3-1.6-3 1.6.6-3.3-2.4-2.3 3.3-.5z");

    private static Icon TicketOf(string name, string color, string mark) => new(name,
        new("M3 6.5h18v3.7a1.9 1.9 0 0 0 0 3.6v3.7H3v-3.7a1.9 1.9 0 0 0 0-3.6z", Fill: Color.Parse(color), Stroke: Color.Parse(color), Width: 1),
        new("M9 7.5v9", Stroke: Style.Ink) { Dashes = (2, 2.2f) },
        new(mark, Stroke: Style.Ink));

    extension(Icon)
    {
        public static Icon Upgrade => UpgradeDrawing;
        public static Icon Car => CarDrawing;
        public static Icon Paint => PaintDrawing;
        public static Icon Tune => TuneDrawing;
        public static Icon Service => ServiceDrawing;
        public static Icon Key => KeyDrawing;
        public static Icon Club => ClubDrawing;
        public static Icon Pedal => PedalDrawing;
        public static Icon Shift => ShiftDrawing;
        public static Icon Traction => TractionDrawing;
        public static Icon Rain => RainDrawing;
        public static Icon Engine => EngineDrawing;
        public static Icon Drivetrain => DrivetrainDrawing;
        public static Icon Tyre => TyreDrawing;
        public static Icon Weight => WeightDrawing;
        public static Icon Nitro => NitroDrawing;
        public static Icon CoinSoft => CoinSoftDrawing;
        public static Icon CoinHard => CoinHardDrawing;
        public static Icon Ticket => TicketDrawing;
        public static Icon DuelTicket => DuelTicketDrawing;
        public static Icon CoinGear => CoinGearDrawing;
        public static Icon CoinEngine => CoinEngineDrawing;
        public static Icon CoinDrivetrain => CoinDrivetrainDrawing;
        public static Icon CoinTyres => CoinTyresDrawing;
        public static Icon CoinWeight => CoinWeightDrawing;
        public static Icon CoinNitro => CoinNitroDrawing;
        public static Icon VoucherSpeed => VoucherSpeedDrawing;
        public static Icon VoucherTorque => VoucherTorqueDrawing;
        public static Icon Token => TokenDrawing;
        public static Icon Limited => LimitedDrawing;
    }

    private static Icon UpgradeCoin(string name, string color) => new(name,
        new("M12 2 20.7 7v10L12 22 3.3 17V7z", Fill: Color.Parse(color), Stroke: Color.Parse(color), Width: 1),
        new("M8 12.5 12 8.5l4 4M8 17l4-4 4 4", Stroke: Style.Ink, Width: 2));

    private static Icon Voucher(string name, string color, string drawing) => new(name,
        new("M5.5 3.5h13a2 2 0 0 1 2 2v13a2 2 0 0 1-2 2h-13a2 2 0 0 1-2-2v-13a2 2 0 0 1 2-2z", Fill: Color.Parse(color)),
        new(drawing, Stroke: Style.Ink, Width: 2));
}
