using Vantra.Ui;

namespace QVX.UI;

// Races, ranks and the first lesson.
public static partial class GameIcons
{
    private static readonly Icon LightsDrawing = new("lights", "M7 2.8h10v18.4H7zM13 7.2a1 1 0 1 1-2 0 1 1 0 0 1 2 0zM13 12a1 1 0 1 1-2 0 1 1 0 0 1 2 0zM13 16.8a1 1 0 1 1-2 0 1 1 0 0 1 2 0z");
    private static readonly Icon RankDrawing = new("rank", "M18 14.5a6 6 0 1 1-12 0 6 6 0 0 1 12 0zM8.5 9.5 6 3.5h4L12 8l2-4.5h4l-2.5 6");
    private static readonly Icon HandDrawing = new("hand",
        new("M9.2 13V4.4a1.7 1.7 0 0 1 3.4 0v5.2a1.55 1.55 0 0 1 3 .4 1.45 1.45 0 0 1 2.8.9 1.3 1.3 0 0 1 2.5.5v3.8c0 4-2.4 6.4-6 6.4-2.7 0-4.2-1-5.6-3.1L5.9 13.9a1.6 1.6 0 0 1 2.6-1.8z",
            Fill: Style.Text, Stroke: Style.Ink, Width: 1.1f),
        new("M12.6 9.6v3.2M15.6 10v3M18.4 10.9v2.4", Stroke: Style.Ink, Width: 1.1f));

    extension(Icon)
    {
        /// <summary>The start lights.</summary>
        public static Icon Lights => LightsDrawing;

        /// <summary>A medal with room for the number of a level.</summary>
        public static Icon Rank => RankDrawing;

        /// <summary>Points at what a new player should press.</summary>
        public static Icon Hand => HandDrawing;
    }
}
