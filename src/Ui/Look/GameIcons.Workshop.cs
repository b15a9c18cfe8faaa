using Vantra.Ui;

namespace QVX.UI;

// Parts of a car and what is done to them.
public static partial class GameIcons
{
    private static readonly Icon KitDrawing = new("kit", "M3 8.5 21 7v3.2L3 11.7zM8.2 11.3v6.2M15.8 10.7v6.8M5.5 17.5h13");
    private static readonly Icon RimDrawing = new("rim", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM14 12a2 2 0 1 1-4 0 2 2 0 0 1 4 0zM12 10V3.5M13.9 11.4l6.2-2M13.2 13.6l3.8 5.3M10.8 13.6 7 18.9M10.1 11.4 3.9 9.4");
    private static readonly Icon SprayDrawing = new("spray", "M6.5 11h8v9.5h-8zM8 11V8.3h5V11M10.5 8.3V5.5M14.2 5.5h.01M17 3.8h.01M17 7.2h.01M20 5.5h.01M20 2.5h.01M20 8.5h.01");
    private static readonly Icon UnderglowDrawing = new("underglow", "M2.8 12.5v-2.3l2.9-1.1 2.8-3.3h6.3l3.5 3.3 2.9.9v2.5zM4 16.2h16M7 19l-1 2M12 19v2M17 19l1 2");
    private static readonly Icon SmokeDrawing = new("smoke", "M6.6 18.8a3.9 3.9 0 0 1-.5-7.7 5.5 5.5 0 0 1 10.6-1.6 4.7 4.7 0 0 1 .6 9.3zM9 15.3a3 3 0 0 1 3.6-3M14.8 15.8a2.2 2.2 0 0 1 2.2-1.9");
    private static readonly Icon FrontBumperDrawing = new("front-bumper", "M2.8 9.2c4-1.6 14.4-1.6 18.4 0v5.6L18.7 18.5H5.3L2.8 14.8zM8 12.5h8l-1.2 3H9.2zM5.2 12.2h.01M18.8 12.2h.01");
    private static readonly Icon RearBumperDrawing = new("rear-bumper", "M2.8 7.5h18.4v6.8l-2 3.7H4.8l-2-3.7zM9.4 10h5.2v2.8H9.4zM9 18v-2H6.5v2M17.5 18v-2H15v2");
    private static readonly Icon HoodDrawing = new("hood", "M5.2 5.5c4-1.6 9.6-1.6 13.6 0l1.7 12.3c-5 2.2-12 2.2-17 0zM9.8 9.2 9 14.5M14.2 9.2l.8 5.3");
    private static readonly Icon RoofDrawing = new("roof", "M4.7 17H2.8v-2.8l2.7-1.2L8.6 9h6.2l3.7 3.8 2.7.9V17h-1.7M9.3 17h5.4M9.3 17a2.3 2.3 0 1 1-4.6 0 2.3 2.3 0 0 1 4.6 0zM19.3 17a2.3 2.3 0 1 1-4.6 0 2.3 2.3 0 0 1 4.6 0zM8 5h7.4");
    private static readonly Icon SkirtDrawing = new("skirt", "M4.7 14.5H2.8v-2.8l2.7-1.2L8.6 6.5h6.2l3.7 3.8 2.7.9v3.3h-1.7M9.3 14.5h5.4M9.3 14.5a2.3 2.3 0 1 1-4.6 0 2.3 2.3 0 0 1 4.6 0zM19.3 14.5a2.3 2.3 0 1 1-4.6 0 2.3 2.3 0 0 1 4.6 0zM9.2 19.5h5.6");
    private static readonly Icon DoorDrawing = new("door", "M4.5 20V11L10 4.5h9.5V20zM4.5 11h15M14.5 14h2.5");
    private static readonly Icon FrontWheelsDrawing = new("front-wheels", "M12.5 13a4.8 4.8 0 1 1-9.6 0 4.8 4.8 0 0 1 9.6 0zM9.3 13a1.6 1.6 0 1 1-3.2 0 1.6 1.6 0 0 1 3.2 0zM14.5 7.5h6.7M14.5 13h6.7");
    private static readonly Icon RearWheelsDrawing = new("rear-wheels", "M21.1 13a4.8 4.8 0 1 1-9.6 0 4.8 4.8 0 0 1 9.6 0zM17.9 13a1.6 1.6 0 1 1-3.2 0 1.6 1.6 0 0 1 3.2 0zM9.5 7.5H2.8M9.5 13H2.8");
    private static readonly Icon GearboxDrawing = new("gearbox",
        "M6 7v10M12 7v10M18 7v5H6" +
        "M7.4 5.6a1.4 1.4 0 1 1-2.8 0 1.4 1.4 0 0 1 2.8 0zM13.4 5.6a1.4 1.4 0 1 1-2.8 0 1.4 1.4 0 0 1 2.8 0zM19.4 5.6a1.4 1.4 0 1 1-2.8 0 1.4 1.4 0 0 1 2.8 0z" +
        "M7.4 18.4a1.4 1.4 0 1 1-2.8 0 1.4 1.4 0 0 1 2.8 0zM13.4 18.4a1.4 1.4 0 1 1-2.8 0 1.4 1.4 0 0 1 2.8 0z");
    private static readonly Icon UndoDrawing = new("undo", "M4.5 9.5h10a5 5 0 0 1 0 10H8M8.5 5.5l-4 4 4 4");
    private static readonly Icon TrashDrawing = new("trash", "M4.5 7h15M9.5 7V4.5h5V7M6.5 7l1 13h9l1-13M10.3 10.5l.4 6M13.7 10.5l-.4 6");
    private static readonly Icon ArrowUpDrawing = new("arrow-up", "M12 19.5v-14M6 11.5l6-6 6 6");
    private static readonly Icon ArrowDownDrawing = new("arrow-down", "M12 4.5v14M6 12.5l6 6 6-6");

    extension(Icon)
    {
        /// <summary>Body kits and spoilers.</summary>
        public static Icon Kit => KitDrawing;
        public static Icon Rim => RimDrawing;
        public static Icon Spray => SprayDrawing;
        public static Icon Underglow => UnderglowDrawing;
        public static Icon Smoke => SmokeDrawing;
        public static Icon FrontBumper => FrontBumperDrawing;
        public static Icon RearBumper => RearBumperDrawing;
        public static Icon Hood => HoodDrawing;
        public static Icon Roof => RoofDrawing;
        public static Icon Skirt => SkirtDrawing;
        public static Icon Door => DoorDrawing;
        public static Icon FrontWheels => FrontWheelsDrawing;
        public static Icon RearWheels => RearWheelsDrawing;
        public static Icon Gearbox => GearboxDrawing;
        public static Icon Undo => UndoDrawing;
        public static Icon Trash => TrashDrawing;
        public static Icon ArrowUp => ArrowUpDrawing;
        public static Icon ArrowDown => ArrowDownDrawing;
    }
}
