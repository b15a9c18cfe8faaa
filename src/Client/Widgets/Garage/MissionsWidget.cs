using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How many of the day's missions are done, on a panel of 436×104 that leads to them.</summary>
public sealed class MissionsWidget : UiComponent
{
    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public SceneObject News { get; private set; } = null!;
    [Authored] public Label Done { get; private set; } = null!;
    [Authored] public Label All { get; private set; } = null!;
    [Authored] public ProgressBar Bar { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Button, Bar, News) = (new() { Role = Style.Tile }, new(), new("news", active: false) { new NewsDot() });
        (Done, All) = (new() { Role = Style.SmallAmount }, new() { Role = Style.SmallAmount, Color = Style.QuietText });
        return new("missions")
        {
            place, this, Button,
            new SceneObject("icon") { Place.At(28, 24, 32, 32), new Image { Sprite = Icon.Target } },
            new SceneObject("word")
            {
                Place.At(76, 20, 260, 40), new Row { Spacing = 16 },
                new SceneObject("text") { new Label { Role = Style.TileTitle }, new Localized("lbl_menu_missions") }, News,
            },
            new SceneObject("count") { Place.At(308, 20, 100, 40), new Row { Align = Align.MiddleRight }, new SceneObject("done") { Done }, new SceneObject("all") { All } },
            new SceneObject("bar") { Place.At(28, 72, 380, 10), Bar },
        };
    }

    public void Show(int done, int all, bool hasNews)
    {
        (Done.Text, All.Text, Bar.Value) = ($"{done}", $"/{all}", all == 0 ? 0 : (float)done / all);
        News.SetActive(hasNews);
    }

    protected override void OnWake() => Button.SetAction(() => Services.Ways.ToMissions().Forget());
}
