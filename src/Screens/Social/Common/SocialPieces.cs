using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What the screens about other players share.</summary>
internal static class SocialPieces
{
    /// <summary>The opacity of rows from an earlier request, which stay visible while the next ones are loading.</summary>
    public const float OldRows = .45f;

    private const float TabEvery = 144;

    /// <summary>The box behind a figure or fact on a popup.</summary>
    public static readonly BoxStyle FactBox = new()
    {
        Fill = Color.White.WithAlpha(.05f), Radius = 10, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.12f),
    };

    /// <summary>The background that marks the player's own entry among those of others.</summary>
    public static readonly BoxStyle OwnFill = BoxStyle.Gradient(Color.Parse("#263315"), Color.Parse("#171D16")) with { RunsAcross = true, Radius = 10 };

    /// <summary>Adds a background for lists: the garage as it was when the screen opened, blurred.</summary>
    public static SceneObject AddGarageGround(this SceneObject screen) => screen.AddBlurredBackground(.5f, isLive: false);

    public static SceneObject With(this SceneObject screen, params ReadOnlySpan<SceneObject> parts)
    {
        foreach (var part in parts) screen.Add(part);
        return screen;
    }

    /// <summary>One of the tabs at the left, 210×128.</summary>
    /// <param name="hasColors">Whether the icon keeps its own colours, as a coin does.</param>
    public static SceneObject Tab(int number, Sprite icon, string key, Toggle toggle, bool hasColors = false, ToggleGroup? group = null)
    {
        if (group is not null) toggle.Group = group;
        SceneObject lit = Icon("lit", hasColors ? null : Style.Go), quiet = Icon("quiet", null);
        lit.SetActive(false);
        (toggle.Shape, toggle.Role, toggle.ShownOn, toggle.ShownOff) = (ToggleShape.Button, Style.Tile, lit, quiet);
        return new(key)
        {
            Place.OnScreen(64, 144 + number * TabEvery, 210, 128), toggle, lit, quiet,
            new SceneObject("title") { Place.At(20, 68, 180, 40), new Label { Role = Style.TileTitle, Fit = TextFit.Shrink }, new Localized(key) },
        };

        SceneObject Icon(string name, Color? color) => new(name) { Place.At(20, 20, 40, 40), new Image { Sprite = icon, OwnColor = color } };
    }

    /// <summary>A button that leads to another screen, 84 high.</summary>
    public static SceneObject Link(RectTransform place, Sprite icon, string key, Button button)
    {
        button.Role = Style.Tile;
        return new(key)
        {
            place, button,
            new SceneObject("icon") { Place.At(28, 0, 32, 32, Align.MiddleLeft), new Image { Sprite = icon } },
            new SceneObject("text") { Place.Fill(76, 0, 68), new Label { Role = Style.RowTitle, Fit = TextFit.Shrink }, new Localized(key) },
            new SceneObject("arrow") { Place.At(24, 0, 28, 28, Align.MiddleRight), new Image { Sprite = Vantra.Ui.Icon.Forward, Color = Style.SecondText } },
        };
    }

    /// <summary>Returns gold, silver and bronze for the first places, and a quiet colour for all others.</summary>
    public static Color ColorOfPlace(long place) => place is >= 1 and <= 3 ? TierColors.Division(3 - (int)place) : Style.QuietText;
}
