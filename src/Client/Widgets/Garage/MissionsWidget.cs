using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The number of completed daily missions on a 436×104 panel that opens them.</summary>
public sealed class MissionsWidget : UiComponent
{
    private readonly ProgressBar _bar = new();

    public Button Button { get; } = new() { Role = Style.Tile };
    public SceneObject News { get; } = new("news", active: false) { new NewsDot() };
    public Label Done { get; } = new() { Role = Style.SmallAmount };
    public Label All { get; } = new() { Role = Style.SmallAmount, Color = Style.QuietText };

    public SceneObject Build(RectTransform place) => new("missions")
    {
        place, this, Button,
        new SceneObject("icon") { Place.At(28, 24, 32, 32), new Image { Sprite = Icon.Target } },
        new SceneObject("word")
        {
            Place.At(76, 20, 260, 40), new Row { Spacing = 16 },
            new SceneObject("text") { new Label { Role = Style.TileTitle }, new Localized("lbl_menu_missions") }, News,
        },
        new SceneObject("count") { Place.At(308, 20, 100, 40), new Row { Align = Align.MiddleRight }, new SceneObject("done") { Done }, new SceneObject("all") { All } },
        new SceneObject("bar") { Place.At(28, 72, 380, 10), _bar },
    };

    public void Show(int done, int all, bool hasNews)
    {
        (Done.Text, All.Text, _bar.Value) = ($"{done}", $"/{all}", all == 0 ? 0 : (float)done / all);
        News.SetActive(hasNews);
    }

    protected override void OnWake() => Button.SetAction(() => Services.Navigator.ToMissions().Forget());
}
