using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The strips of tiles along the screen's lower edge.</summary>
internal static class CustomizeStrip
{
    private const string Menu = "ways", Pictures = "pictures";

    /// <summary>Builds a strip of menu tiles, 128 high.</summary>
    public static SceneObject Low(SceneObject tile) => Build(Menu, 888, 128, tile);

    /// <summary>Builds a strip of pictures, 168 high.</summary>
    public static SceneObject High(SceneObject tile) => Build(Pictures, 848, 168, tile);

    /// <summary>Fills a strip, and hides it without tiles: all strips lie in one place, and an empty one would catch the clicks for the one below.</summary>
    public static void Rebuild<TTile, T>(UIPool<TTile> pool, IReadOnlyCollection<T> items, Action<TTile, T> repaint) where TTile : UiComponent
    {
        pool.Place.GetAbove<ScrollView>()!.Object.SetActive(items.Count > 0);
        pool.Rebuild(items, (row, item, _) => repaint(row, item));
    }

    /// <summary>Returns the first usable tile of the open strip, or null if it has none.</summary>
    public static Button? FindFirstTile(SceneObject screen) => screen.GetAllBelow<ScrollView>().Where(static strip => strip.Object.Name is Menu or Pictures)
        .SelectMany(static strip => strip.Object.GetAllBelow<Button>()).FirstOrDefault(static tile => tile.IsInteractable && tile.Object.ActiveInHierarchy);

    private static SceneObject Build(string name, float y, float height, SceneObject tile)
    {
        var strip = ScrollStrip.Build(Place.BesideRight(y, height), spacing: 16, out _, tile);
        strip.Name = name;
        return strip;
    }
}
