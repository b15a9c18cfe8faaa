using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Rows below one another that scroll:
/// <code>ScrollList.Build("cars", Place.Fill(), new Column { Stretches = true, Spacing = 8 }, _cars.First(static () => new CarRow().Build()))</code>
/// </summary>
public static class ScrollList
{
    /// <summary>Where there are more, the last one fades.</summary>
    /// <param name="layout">How the rows stand: a column, a grid, or only those in sight.</param>
    public static SceneObject Build(string name, RectTransform place, LayoutGroup layout, params ReadOnlySpan<SceneObject> rows) =>
        Build(name, place, new Mask { Room = 24, SoftEnd = 96 }, layout, rows);

    /// <param name="mask">How the list ends.</param>
    public static SceneObject Build(string name, RectTransform place, Mask mask, LayoutGroup layout, params ReadOnlySpan<SceneObject> rows)
    {
        var content = Place.Across(0, 0);
        var list = new SceneObject("rows") { content, layout, new FitContent() };
        foreach (var row in rows) list.Add(row);
        return new(name) { place, mask, new ScrollView { Content = content }, list };
    }
}
