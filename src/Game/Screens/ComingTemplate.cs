using System.Text.RegularExpressions;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Stands in for a screen that nobody has built yet, so that everybody else can already open it.</summary>
internal static partial class ComingTemplate
{
    public static SceneObject Make(BaseScreen screen)
    {
        var name = screen.GetType().Name;
        return Motion.Screen(new(name)
        {
            screen,
            new SceneObject("night") { Place.Fill(), new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.9f)) } },
            new SceneObject("name") { Place.OnScreen(64, 24, 1200, 64), new Label { Role = Style.Title, Text = Words().Replace(name, " ") } },
            new SceneObject("soon") { Place.Middle(1200, 80), new Label { Role = Style.Headline, Align = Align.Center }, new Localized("lbl_coming_soon") },
        });
    }

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])")]
    private static partial Regex Words();
}
