using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The strips of tiles along the screen's lower edge.</summary>
internal static class CustomizeStrip
{
    /// <summary>For tiles that lead on, 128 high.</summary>
    public static SceneObject Low(SceneObject tile) => Build("ways", 888, 128, tile);

    /// <summary>For pictures, 168 high.</summary>
    public static SceneObject High(SceneObject tile) => Build("pictures", 848, 168, tile);

    /// <summary>All strips lie in one place: one without tiles would take the presses from that below it.</summary>
    /// <param name="tile">The first of the strip.</param>
    public static void Rebuild<TTile, T>(UIPool<TTile> pool, IReadOnlyCollection<T> items, TTile tile, Action<TTile, T> repaint) where TTile : UiComponent
    {
        tile.Object.GetAbove<ScrollView>()!.Object.SetActive(items.Count > 0);
        pool.Rebuild(items, tile, (row, item, _) => repaint(row, item));
    }

    private static SceneObject Build(string name, float y, float height, SceneObject tile)
    {
        tile.SetActive(false); // there may be none of this kind
        var strip = ScrollStrip.Build(Place.OnScreen(64, y, 1340, height), spacing: 16, out _, tile);
        strip.Name = name;
        return strip;
    }
}
