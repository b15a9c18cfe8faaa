using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// One kind of work on a car, 210×128, with the bays that are free for it:
/// <code>GarageTile upgrade = new(); … upgrade.Build(290, 888, Icon.Upgrade, LocalizationKey.Upgrade) … upgrade.ShowBays(1, 2);</code>
/// A tile that is out can still be pressed: it says why.
/// </summary>
public sealed class GarageTile : UiComponent
{
    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public SceneObject News { get; private set; } = null!;
    [Authored] public SceneObject Bays { get; private set; } = null!;
    [Authored] public Label Count { get; private set; } = null!;
    [Authored] public Localized Free { get; private set; } = null!;
    [Authored] public SceneObject Clock { get; private set; } = null!;
    [Authored] public Countdown NextBay { get; private set; } = null!;

    /// <param name="title">A key.</param>
    public SceneObject Build(float x, float y, Sprite icon, string title)
    {
        (Button, Count, Free, NextBay) = (new() { Role = Style.Tile }, new() { Role = Style.SmallAmount }, new("lbl_garage_free"), new());
        News = new("news", active: false) { Place.At(72, 30, 20, 20), new NewsDot() };
        Bays = new("bays", active: false)
        {
            Place.At(90, 22, 100, 36), new Row { Spacing = 6, Align = Align.MiddleRight },
            new SceneObject("count") { Count },
            new SceneObject("free") { new Label { Role = Style.Note, Color = Style.SecondText }, Free },
        };
        // Outside of the button: what is dim in it leaves the time bright.
        Clock = new("clock", active: false)
        {
            Place.At(80, 22, 110, 36), new Row { Spacing = 8, Align = Align.MiddleRight },
            new SceneObject("clock") { Place.Size(22, 22), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            NextBay.Build(Place.Size(), Style.TinyAmount),
        };
        return new("tile")
        {
            Place.OnScreen(x, y, 210, 128), this,
            new SceneObject("button")
            {
                Button, new SceneObject("icon") { Place.At(20, 20, 40, 40), new Image { Sprite = icon } }, News, Bays,
                new SceneObject("title") { Place.At(20, 68, 180, 40), new Label { Role = Style.TileTitle, Fit = TextFit.Shrink }, new Localized(title) },
            },
            Clock,
        };
    }

    /// <param name="nextBay">When one becomes free, while there is none.</param>
    public void ShowBays(int free, int all, DateTime? nextBay = null)
    {
        var isFull = free == 0 && nextBay is not null;
        Bays.SetActive(!isFull);
        Clock.SetActive(isFull);
        if (isFull) NextBay.Show(nextBay!.Value);
        Count.Text = $"{free}/{all}";
        Free.Set(free == 1 ? "lbl_garage_free_one" : "lbl_garage_free");
        SetOut(free == 0);
    }

    /// <summary>Dim, since this car cannot have that work now.</summary>
    public void SetOut(bool isOut) => Button.ShownState = isOut ? ControlState.Disabled : ControlState.Normal;

    /// <summary>Something new can be had here.</summary>
    public void SetNews(bool hasNews) => News.SetActive(hasNews);
}
