using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A chapter of the campaign, 436×720, on its part of the class's picture. The whole tile is one button.</summary>
public sealed class ChapterTileView : UiComponent
{
    public const float Width = 436, Height = 720;

    /// <summary>Of the picture that a tile shows, however many chapters there are.</summary>
    private const float PictureShare = .25f;

    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public RawImage Icon { get; private set; } = null!;
    [Authored] public SceneObject Night { get; private set; } = null!;
    [Authored] public SceneObject Lock { get; private set; } = null!;
    [Authored] public SceneObject Done { get; private set; } = null!;
    [Authored] public Label Number { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public ProgressBar Bar { get; private set; } = null!;
    [Authored] public Label Progress { get; private set; } = null!;
    [Authored] public Label RewardsCaption { get; private set; } = null!;
    [Authored] public RewardLine Rewards { get; private set; } = null!;

    /// <summary>Leads on; pressed with the tile.</summary>
    [Authored] public Button Go { get; private set; } = null!;

    /// <summary>In the button's place, where nothing is to be won now.</summary>
    [Authored] public SceneObject Foot { get; private set; } = null!;
    [Authored] public Label Sentence { get; private set; } = null!;
    [Authored] public SceneObject Arrow { get; private set; } = null!;

    public SceneObject Build()
    {
        (Button, Icon, Bar, Rewards) = (new() { Role = Style.Tile }, new(), new(), new());
        Number = new() { Role = Style.MenuEntry };
        Title = new() { Role = Style.NarrowHeadline, Fit = TextFit.Shrink };
        Progress = new() { Role = Style.TinyAmount, Align = Align.MiddleRight };
        RewardsCaption = new() { Role = Style.Caption, Color = Style.SecondText };
        Go = new() { Role = Style.Primary, CatchesPointer = false, EndIcon = Vantra.Ui.Icon.Forward };
        Sentence = new() { Role = Style.Detail, Color = Style.SecondText, Wraps = true };
        Night = new("night", active: false) { Place.Fill(2, 2, 2, 2), new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.62f)) with { Radius = 10 }, CatchesPointer = false } };
        Lock = new("lock", active: false) { Place.At(24, 22, 64, 64, Align.TopRight), new LockDisc { Size = 64, Radius = 32 } };
        Done = new("done", active: false)
        {
            Place.At(24, 30, 240, 32, Align.TopRight), new Row { Align = Align.MiddleRight },
            new SceneObject("tag") { Place.Size(height: 32), new Badge { Color = Style.Good }, new Localized("lbl_campaign_done") },
        };
        Arrow = new("arrow") { Place.At(0, 0, 24, 24, Align.MiddleRight), new Image { Sprite = Vantra.Ui.Icon.Forward, Color = Style.SecondText } };
        Foot = new("foot")
        {
            Place.At(28, 612, 380, 74), new SceneObject("rule") { Place.Across(0, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("sentence") { Place.Fill(0, 14, 40), Sentence, new Localized() }, new SceneObject("end") { Place.Fill(0, 14), Arrow },
        };
        return new("chapter")
        {
            Place.Size(Width, Height), this, Button, new UILockedTileClickHandler(),
            new SceneObject("window") { Place.Fill(2, 2, 2, 2), new Mask { Radius = 10 }, new SceneObject("picture") { Place.At(0, -262, 432, 864), Icon } },
            new SceneObject("ground") { Place.Fill(2, 300, 2, 2), new Gradient { IsUpright = true, Stops = [new(0, Style.Night.WithAlpha(0)), new(.42f, Style.Night.WithAlpha(.8f)), new(.7f, Style.Night.WithAlpha(.96f))], Radius = 10 } },
            new SceneObject("sky") { Place.Across(2, 150, 2, 2), new Gradient { IsUpright = true, First = Style.Night.WithAlpha(.7f), Second = Style.Night.WithAlpha(0), Radius = 10 } },
            Night, Lock, Done,
            new SceneObject("number") { Place.At(28, 20, 100, 64), Number },
            new SceneObject("title") { Place.At(28, 452, 380, 50), Title, new Localized() },
            new SceneObject("bar") { Place.At(28, 520, 300, 10), Bar },
            new SceneObject("progress") { Place.At(328, 508, 80, 34), Progress },
            new SceneObject("gain")
            {
                Place.At(28, 548, 380, 48), new SceneObject("caption") { Place.At(0, 0, 150, 48), RewardsCaption, new Localized() },
                Rewards.Build(Place.Fill(130), Style.SmallAmount, spacing: 24, Align.MiddleRight),
            },
            new SceneObject("go") { Place.At(34, 612, 368, 80), Go, new Localized() }, Foot,
        };
    }

    public void Setup(CampaignChapterTileModel tile)
    {
        var (isLocked, isOpen) = (tile is { Passed: false, Locked: true }, !tile.Passed && !tile.Locked);
        Night.SetActive(isLocked);
        Lock.SetActive(isLocked);
        Done.SetActive(tile.Passed);
        Go.Object.SetActive(isOpen);
        Go.Localize(tile.ProgressPercent > 0 ? "lbl_go_on_btn" : "lbl_campaign_begin_btn");
        Foot.SetActive(!isOpen);
        Arrow.SetActive(tile.Passed);
        Sentence.Localize(tile.Passed ? "lbl_campaign_again" : "lbl_completechapterfirst");

        Icon.Window = new(tile.Offset, 0, PictureShare, 1);
        Icon.LoadFromAssetRef(tile.Balance.FullImage).Forget();
        Number.Text = tile.Balance.Order.ToString("00", CultureInfo.InvariantCulture);
        Title.Localize(tile.Balance.TitleId);
        Number.OwnColor = isOpen ? Style.Text : Style.SecondText;
        Title.OwnColor = isLocked ? Style.SecondText : Style.Text;
        Progress.Text = CampaignTexts.WritePercent(tile.ProgressPercent);
        (Bar.Value, Bar.OwnColor) = (tile.ProgressPercent / 100, tile.Passed ? Style.Good : Style.Text);
        RewardsCaption.Localize(tile.Passed ? "lbl_campaign_rewards_won" : "lbl_campaign_to_win");
        Rewards.Show(tile.Balance.CompletionReward);
    }
}
