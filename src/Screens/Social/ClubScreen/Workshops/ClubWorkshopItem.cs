using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A place of the club, 549×152: with a workshop, or free for one.</summary>
public sealed class ClubWorkshopItem : UiComponent
{
    private SceneObject _content = null!;
    private readonly Label _title = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    private SceneObject _timer = null!;
    private readonly Button _infoButton = new() { Role = Style.Tool, Icon = Icon.Info }, _uninstallButton = new();
    private ClubNftWorkshop? _place;
    private DateTime? _busyUntil;
    private long _shownSecond;
    private Action? _onTimer;

    public Button FreeButton { get; } = new() { Role = Style.Tile };
    public RawImage Picture { get; } = new();
    public Label Owner { get; } = new() { Role = Style.Note, Color = Style.SecondText, HasMarkup = false, Fit = TextFit.Shrink };
    public Marks Rarity { get; } = new() { MarkWidth = 20, Gap = 4 };
    public Label Time { get; } = new() { Role = Style.TileName, Color = Style.Wait, Fit = TextFit.Shrink };

    public SceneObject Build()
    {
        _timer = new("timer")
        {
            Place.At(156, 98, 370, 40), new SceneObject("clock") { Place.At(0, 8, 24, 24), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("time") { Place.Fill(left: 36), Time },
        };
        _content = new("workshop")
        {
            new Panel(),
            new SceneObject("picture") { Place.At(-6, 14, 165, 124), Picture },
            new SceneObject("name") { Place.At(156, 14, 312, 38), _title, new Localized() }, new SceneObject("owner") { Place.At(156, 50, 312, 28), Owner },
            new SceneObject("rarity") { Place.At(156, 108, 120, 8), Rarity }, _timer,
            new SceneObject("info") { Place.At(14, 14, 56, 56, Align.TopRight), _infoButton },
            new SceneObject("take out") { Place.At(18, 14, 184, 52, Align.BottomRight), _uninstallButton, new Localized("lbl_uninstallshop_btn") },
        };
        return new("place")
        {
            this, _content,
            new SceneObject("free")
            {
                FreeButton, new SceneObject("picture") { Place.At(16, 16, 120, 120), new Image { Color = Color.White.WithAlpha(.09f), Radius = 10 } },
                new SceneObject("plus") { Place.At(56, 56, 40, 40), new Image { Sprite = Icon.Plus } },
                new SceneObject("text") { Place.Fill(156, 0, 20), new Label { Role = Style.RowTitle, Fit = TextFit.Shrink }, new Localized("lbl_club_bring") },
            },
        };
    }

    public void Setup(ClubScreenPresenter presenter)
    {
        _onTimer = presenter.OnUpdateWorkshops;
        FreeButton.SetAction(presenter.OnSelectWorkshop);
        _infoButton.SetAction(OpenPopup);
        _uninstallButton.SetAction(() => presenter.OnUninstallWorkshop(_place!));
    }

    public void RepaintWorkshop(ClubNftWorkshop place)
    {
        _place = place;
        FreeButton.Object.SetActive(place.Workshop is null);
        _content.SetActive(place.Workshop is not null);
        (_busyUntil, _shownSecond) = (place.GetActiveTimer(Services.GetTime()), -1);
        if (place.Workshop is not { } workshop) return;

        Picture.LoadWorkshop(workshop.ItemId, workshop.Marks).Forget();
        _title.Localize(workshop.Title);
        Owner.Text = place.Origin;
        (Rarity.Lit, Rarity.Color) = (workshop.Marks, TierColors.Rarity(workshop.Marks));
        Rarity.Object.SetActive(_busyUntil is null);
        _timer.SetActive(_busyUntil is not null);
        _uninstallButton.Object.SetActive(_busyUntil is null && place.IsManager);
    }

    private void OpenPopup() => NftWorkshopInfoPopup.Show(_place!).Forget();

    protected override void Update()
    {
        if (_busyUntil is not { } end) return;
        var left = end - Services.GetTime();
        if (left <= TimeSpan.Zero)
        {
            _busyUntil = null;
            _onTimer?.Invoke();
            return;
        }
        var second = (long)Math.Ceiling(left.TotalSeconds);
        if (second == _shownSecond) return;
        _shownSecond = second;
        var isUninstalling = _place!.Slot!.ActiveSince == end;
        Time.Text = (isUninstalling ? "lbl_free_slot" : "lbl_club_opens").Localize(Write(TimeSpan.FromSeconds(second)));
    }

    private static string Write(TimeSpan time) => time >= TimeSpan.FromDays(1) ? time.Format() : time.ToString(time >= TimeSpan.FromHours(1) ? @"h\:mm\:ss" : @"mm\:ss");
}
