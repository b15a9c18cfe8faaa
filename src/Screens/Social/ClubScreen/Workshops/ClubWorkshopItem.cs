using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A place of the club, 549×152: with a workshop, or free for one.</summary>
public sealed class ClubWorkshopItem : UiComponent
{
    private ClubNftWorkshop? _place;
    private DateTime? _busyUntil;
    private long _shownSecond;
    private Action? _onTimer;

    [Authored] public Button FreeButton { get; private set; } = null!;
    [Authored] public SceneObject Content { get; private set; } = null!;
    [Authored] public Gradient Picture { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Label Owner { get; private set; } = null!;
    [Authored] public Marks Rarity { get; private set; } = null!;
    [Authored] public SceneObject Timer { get; private set; } = null!;
    [Authored] public Label Time { get; private set; } = null!;
    [Authored] public Button InfoButton { get; private set; } = null!;
    [Authored] public Button UninstallButton { get; private set; } = null!;

    public SceneObject Build()
    {
        (FreeButton, Picture) = (new() { Role = Style.Tile }, new() { Radius = 10, IsUpright = true });
        (Title, Owner) = (new() { Role = Style.RowTitle, Fit = TextFit.Shrink },
            new() { Role = Style.Note, Color = Style.SecondText, HasMarkup = false, Fit = TextFit.Shrink });
        (Rarity, Time) = (new() { MarkWidth = 20, Gap = 4 }, new() { Role = Style.TileName, Color = Style.Wait, Fit = TextFit.Shrink });
        (InfoButton, UninstallButton) = (new() { Role = Style.Tool, Icon = Icon.Info }, new());
        Timer = new("timer")
        {
            Place.At(156, 98, 370, 40), new SceneObject("clock") { Place.At(0, 8, 24, 24), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("time") { Place.Fill(left: 36), Time },
        };
        Content = new("workshop")
        {
            new Panel(),
            new SceneObject("picture")
            {
                Place.At(16, 16, 120, 120), Picture, new SceneObject("icon") { Place.Middle(68, 68), new Image { Sprite = Icon.Workshop, Color = Style.Ink } },
            },
            new SceneObject("name") { Place.At(156, 14, 312, 38), Title, new Localized() }, new SceneObject("owner") { Place.At(156, 50, 312, 28), Owner },
            new SceneObject("rarity") { Place.At(156, 108, 120, 8), Rarity }, Timer,
            new SceneObject("info") { Place.At(14, 14, 56, 56, Align.TopRight), InfoButton },
            new SceneObject("take out") { Place.At(18, 14, 184, 52, Align.BottomRight), UninstallButton, new Localized("lbl_uninstallshop_btn") },
        };
        return new("place")
        {
            this, Content,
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
        InfoButton.SetAction(OpenPopup);
        UninstallButton.SetAction(() => presenter.OnUninstallWorkshop(_place!));
    }

    public void RepaintWorkshop(ClubNftWorkshop place)
    {
        _place = place;
        FreeButton.Object.SetActive(place.Workshop is null);
        Content.SetActive(place.Workshop is not null);
        (_busyUntil, _shownSecond) = (place.GetActiveTimer(Services.GetTime()), -1);
        if (place.Workshop is not { } workshop) return;

        var color = Ladders.Rarity(workshop.Marks);
        (Picture.First, Picture.Second) = (color, Color.Lerp(color, Style.Ink, .45f));
        Title.Localize(workshop.Title);
        Owner.Text = place.OwnerName.Length > 0 ? "lbl_club_from".Localize(place.OwnerName) : "lbl_club_from_you".Localize();
        (Rarity.Lit, Rarity.Color) = (workshop.Marks, color);
        Rarity.Object.SetActive(_busyUntil is null);
        Timer.SetActive(_busyUntil is not null);
        UninstallButton.Object.SetActive(_busyUntil is null && place.IsManager);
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
        var isLeaving = _place!.Slot!.ActiveSince == end;
        Time.Text = (isLeaving ? "lbl_free_slot" : "lbl_club_opens").Localize(Write(TimeSpan.FromSeconds(second)));
    }

    private static string Write(TimeSpan time) => time >= TimeSpan.FromDays(1) ? time.Format() : time.ToString(time >= TimeSpan.FromHours(1) ? @"h\:mm\:ss" : @"mm\:ss");
}
