using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A scrollable list of rows:
/// <code>ScrollList.Build("cars", Place.Fill(), new Column { Stretches = true, Spacing = 8 }, _cars.First(static () => new CarRow().Build()))</code>
/// </summary>
public static class ScrollList
{
    /// <summary>Builds a list that fades out at its end while there are more rows.</summary>
    /// <param name="layout">Arranges the rows, for example as a column, a grid or a virtualized list.</param>
    public static SceneObject Build(string name, RectTransform place, LayoutGroup layout, params ReadOnlySpan<SceneObject> rows) =>
        Build(name, place, new Mask { Room = 24, FadeLength = 96 }, layout, rows);

    /// <param name="mask">Clips the list at its ends.</param>
    public static SceneObject Build(string name, RectTransform place, Mask mask, LayoutGroup layout, params ReadOnlySpan<SceneObject> rows)
    {
        var content = Place.Across(0, 0);
        var list = new SceneObject("rows") { content, layout, new FitContent() };
        foreach (var row in rows) list.Add(row);
        return new(name) { place, mask, new ScrollView { Content = content }, list };
    }
}
