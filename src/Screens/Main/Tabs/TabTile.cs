using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The tabs at the left of a screen, 144 apart; one that is hidden leaves no gap:
/// <code>TabTile.Column(group, TabTile.Build(sound, group, Icon.Sound, "lbl_settings_sound"), …)</code>
/// </summary>
internal static class TabTile
{
    public static SceneObject Column(ToggleGroup group, params ReadOnlySpan<SceneObject> tabs)
    {
        var column = new SceneObject("tabs") { Place.OnScreen(64, 144, 210, 848, Align.TopLeft), group, new Column { Spacing = 16 } };
        foreach (var tab in tabs) column.Add(tab);
        return column;
    }

    /// <param name="title">Localization key.</param>
    public static SceneObject Build(Toggle toggle, ToggleGroup group, Sprite icon, string title, SceneObject? news = null)
    {
        (toggle.Shape, toggle.Role, toggle.Group) = (ToggleShape.Button, Style.Tile, group);
        toggle.ShownOn = Picture("chosen", icon, Style.Go);
        toggle.ShownOff = Picture("icon", icon, null);
        var tab = new SceneObject(title)
        {
            Place.Size(210, 128), toggle, toggle.ShownOn, toggle.ShownOff,
            new SceneObject("title") { Place.At(20, 68, 180, 44), new Label { Role = Style.TileTitle, Fit = TextFit.Shrink }, new Localized(title) },
        };
        if (news is not null) tab.Add(news);
        return tab;
    }

    private static SceneObject Picture(string name, Sprite icon, Color? color) =>
        new(name) { Place.At(18, 16, 44, 44), new Image { Sprite = icon, OwnColor = color } };
}
