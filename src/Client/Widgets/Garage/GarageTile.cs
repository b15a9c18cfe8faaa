using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A tile for one type of workshop job, 210×128, with the number of free bays:
/// <code>GarageTile upgrade = new(); … upgrade.Build(290, 888, Icon.Upgrade, LocalizationKey.Upgrade) … upgrade.ShowBays(1, 2);</code>
/// A disabled tile can still be pressed to see the reason.
/// </summary>
public sealed class GarageTile : UiComponent
{
    private readonly Label _count = new() { Role = Style.SmallAmount };
    private readonly Localized _free = new("lbl_garage_free");
    private readonly SceneObject _news = new("news", active: false) { Place.At(64, 30, 20, 20), new NewsDot() }, _bays, _clock;

    public GarageTile()
    {
        _bays = new("bays", active: false)
        {
            Place.At(90, 22, 100, 36), new Row { Spacing = 6, Align = Align.MiddleRight },
            new SceneObject("count") { _count },
            new SceneObject("free") { new Label { Role = Style.Note, Color = Style.SecondText }, _free },
        };
        _clock = new("clock", active: false)
        {
            Place.At(80, 22, 110, 36), new Row { Spacing = 8, Align = Align.MiddleRight },
            new SceneObject("clock") { Place.Size(22, 22), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            NextBay.Build(Place.Size(), Style.TinyAmount),
        };
    }

    public Button Button { get; } = new() { Role = Style.Tile };
    public Countdown NextBay { get; } = new();

    /// <param name="title">Localization key, also used as the tile's name.</param>
    public SceneObject Build(float x, float y, Sprite icon, string title, Action? open = null) => new(title)
    {
        Place.OnScreen(x, y, 210, 128), this,
        new SceneObject("button")
        {
            Button.AddClick(open), new SceneObject("icon") { Place.At(20, 20, 40, 40), new Image { Sprite = icon } }, _news, _bays,
            new SceneObject("title") { Place.At(20, 68, 180, 40), new Label { Role = Style.TileTitle, Fit = TextFit.Shrink }, new Localized(title) },
        },
        _clock, // outside the button, so that it is not dimmed with it
    };

    /// <param name="all">0 while unknown.</param>
    /// <param name="nextBay">When the next bay becomes free, if none is.</param>
    public void ShowBays(int free, int all, DateTime? nextBay = null)
    {
        var isFull = free == 0 && nextBay is not null;
        _bays.SetActive(!isFull && all > 0);
        _clock.SetActive(isFull);
        if (isFull) NextBay.Show(nextBay!.Value);
        _count.Text = $"{free}/{all}";
        _free.Set(free == 1 ? "lbl_garage_free_one" : "lbl_garage_free");
        SetUnavailable(free == 0);
    }

    /// <summary>Dims the tile when the job is unavailable for this car.</summary>
    public void SetUnavailable(bool isOut) => Button.ShownState = isOut ? ControlState.Disabled : ControlState.Normal;

    /// <summary>Shows or hides the dot for something new.</summary>
    public void SetNews(bool hasNews) => _news.SetActive(hasNews);
}
