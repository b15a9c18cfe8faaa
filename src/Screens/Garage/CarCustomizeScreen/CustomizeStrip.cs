using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The strips of tiles along the screen's lower edge.</summary>
internal static class CustomizeStrip
{
    private const string Ways = "ways", Pictures = "pictures";

    /// <summary>For tiles that lead on, 128 high.</summary>
    public static SceneObject Low(SceneObject tile) => Build(Ways, 888, 128, tile);

    /// <summary>For pictures, 168 high.</summary>
    public static SceneObject High(SceneObject tile) => Build(Pictures, 848, 168, tile);

    /// <summary>All strips lie in one place: one without tiles would take the presses from that below it.</summary>
    public static void Rebuild<TTile, T>(UIPool<TTile> pool, IReadOnlyCollection<T> items, Action<TTile, T> repaint) where TTile : UiComponent
    {
        pool.Place.GetAbove<ScrollView>()!.Object.SetActive(items.Count > 0);
        pool.Rebuild(items, (row, item, _) => repaint(row, item));
    }

    /// <summary>Of the strip that is open; none when it has no tile that can be pressed.</summary>
    public static Button? FindFirstTile(SceneObject screen) => screen.GetAllBelow<ScrollView>().Where(static strip => strip.Object.Name is Ways or Pictures)
        .SelectMany(static strip => strip.Object.GetAllBelow<Button>()).FirstOrDefault(static tile => tile.IsInteractable && tile.Object.ActiveInHierarchy);

    private static SceneObject Build(string name, float y, float height, SceneObject tile)
    {
        var strip = ScrollStrip.Build(Place.BesideRight(y, height), spacing: 16, out _, tile);
        strip.Name = name;
        return strip;
    }
}
