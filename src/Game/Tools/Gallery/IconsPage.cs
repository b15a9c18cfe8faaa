using System.Reflection;
using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>Every icon with its name.</summary>
internal static class IconsPage
{
    private const int Columns = 16;

    [Address("Gallery/Icons")]
    private static SceneObject[] Build() => Page("icons", [.. Icons().Select(Cell)]);

    private static IEnumerable<(string Name, Icon Icon)> Icons()
    {
        foreach (var field in typeof(Icon).GetFields(BindingFlags.Static | BindingFlags.Public))
            if (field.GetValue(null) is Icon icon) yield return (field.Name, icon);
        foreach (var getter in typeof(GameIcons).GetMethods(BindingFlags.Static | BindingFlags.Public))
            if (getter.GetParameters().Length == 0 && getter.ReturnType == typeof(Icon)) yield return (getter.Name[4..], (Icon)getter.Invoke(null, null)!);
    }

    private static SceneObject Cell((string Name, Icon Icon) entry, int index) => new(entry.Name)
    {
        Place.At(40 + index % Columns * 115, 32 + index / Columns * 147, 107, 139),
        new Panel(),
        new SceneObject("icon") { Place.At(26, 24, 56, 56), new Image { Sprite = entry.Icon } },
        new SceneObject("name") { Place.At(2, 100, 103, 28), new Label { Text = entry.Name, Role = Style.Note, Color = Style.SecondText, Align = Align.Center, Fit = TextFit.Shrink } },
    };
}
