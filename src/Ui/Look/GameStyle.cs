using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Styles and colours that only this game has, accessed like those of the engine: <c>Style.Rival</c>.</summary>
public static class GameStyle
{
    private static readonly Color RivalColor = Color.Parse("#FF4F93"), NitroColor = Color.Parse("#2BD9FF");

    private static readonly TextStyle
        OutcomeText = new(208, 900, 75, -.015f, Capitals: true),
        SpeedText = new(124, 800, 75, -.015f),
        RaceTimeText = new(104, 800, 75, -.015f),
        PlaceText = new(88, 900, 75),
        ResultTimeText = new(80, 850, 75),
        RankText = new(44, 850, 75),
        PanelFigureText = new(34, 800, 75),
        TileNameText = new(28, 800, 75),
        LargeClass = new(42, 900, 75),
        MediumClass = new(35, 900, 75),
        SmallClass = new(26, 900, 75);

    extension(Style)
    {
        public static Color Rival => RivalColor;
        public static Color Nitro => NitroColor;

        /// <summary>"Won" or "Lost" at the end of a race.</summary>
        public static TextStyle Outcome => OutcomeText;
        public static TextStyle Speed => SpeedText;
        public static TextStyle RaceTime => RaceTimeText;
        public static TextStyle Place => PlaceText;
        public static TextStyle ResultTime => ResultTimeText;
        public static TextStyle Rank => RankText;

        /// <summary>A time or percentage at the right of a small panel.</summary>
        public static TextStyle PanelFigure => PanelFigureText;
        public static TextStyle TileName => TileNameText;

        /// <summary>Returns the text style for a class badge of a given height.</summary>
        public static TextStyle ClassFor(float height) => height switch
        {
            >= 50 => LargeClass,
            >= 42 => MediumClass,
            _ => SmallClass,
        };
    }
}
