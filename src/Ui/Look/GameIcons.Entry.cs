using Vantra.Ui;

namespace QVX.UI;

// The title page, settings and the collection.
public static partial class GameIcons
{
    private static readonly Icon ExitDrawing = new("exit", "M14 4.5H5v15h9M10 12h10.5M17 8.5l3.5 3.5-3.5 3.5");
    private static readonly Icon LinkDrawing = new("link", "M10 5H5v14h14v-5M13.5 4.5h6v6M19.5 4.5 11 13");
    private static readonly Icon MailDrawing = new("mail", "M3.5 6h17v12.5h-17zM3.5 6.5l8.5 7 8.5-7");
    private static readonly Icon DisplayDrawing = new("display", "M3.5 5h17v11.5h-17zM12 16.5V20M8 20h8");
    private static readonly Icon WheelDrawing = new("wheel", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM14.2 12a2.2 2.2 0 1 1-4.4 0 2.2 2.2 0 0 1 4.4 0zM9.8 12H3.5M14.2 12h6.3M12 14.2v6.3");
    private static readonly Icon PlugDrawing = new("plug", "M10.5 3h3M12 3v2.5M9.8 5.5h4.4l.8 5H9zM7 10.5h10v3.5H7zM9.3 14v4.5h5.4V14M9.3 16.3h5.4M12 18.5V21M15.5 21H12");
    private static readonly Icon NoConnectionDrawing = new("no-connection", "M5 12.2a10 10 0 0 1 14 0M8.2 15.6a5.4 5.4 0 0 1 7.6 0M12 19h.01M4.5 4l15 15");

    extension(Icon)
    {
        public static Icon Exit => ExitDrawing;

        /// <summary>Opens a page outside the game.</summary>
        public static Icon Link => LinkDrawing;
        public static Icon Mail => MailDrawing;
        public static Icon Display => DisplayDrawing;

        /// <summary>A steering wheel, for driving settings.</summary>
        public static Icon Wheel => WheelDrawing;

        /// <summary>A spark plug of the collection.</summary>
        public static Icon Plug => PlugDrawing;
        public static Icon NoConnection => NoConnectionDrawing;
    }
}
