using Vantra.Ui;

namespace QVX.UI;

// Clubs, duels and their chat.
public static partial class GameIcons
{
    private static readonly Icon WorkshopDrawing = new("workshop", "M3.5 10.5 12 4l8.5 6.5v10h-17zM7.5 20.5v-7h9v7M7.5 17h9");
    private static readonly Icon SendDrawing = new("send", "M4 5l16.5 7L4 19l2.2-7zM6.2 12h7.3");
    private static readonly Icon MoreDrawing = new("more", "M6.2 12a1 1 0 1 1-2 0 1 1 0 0 1 2 0zM13 12a1 1 0 1 1-2 0 1 1 0 0 1 2 0zM19.8 12a1 1 0 1 1-2 0 1 1 0 0 1 2 0z");

    extension(Icon)
    {
        public static Icon Workshop => WorkshopDrawing;
        public static Icon Send => SendDrawing;

        /// <summary>Three dots: a menu.</summary>
        public static Icon More => MoreDrawing;
    }
}
