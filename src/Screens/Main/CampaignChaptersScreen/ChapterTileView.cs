using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A chapter of the campaign, 436×720, on its part of the class's picture. The whole tile is one button.</summary>
public sealed class ChapterTileView : UiComponent
{
    public const float Width = 436, Height = 720;

    /// <summary>The share of the class's picture that a tile shows, regardless of the number of chapters.</summary>
    private const float PictureShare = .25f;

    private readonly SceneObject _night = new("night", active: false)
    {
        Place.Fill(2, 2, 2, 2), new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.62f)) with { Radius = 10 }, CatchesPointer = false },
    };
    private readonly SceneObject _lock = new("lock", active: false) { Place.At(24, 22, 64, 64, Align.TopRight), new LockDisc { Size = 64, Radius = 32 } };
    private readonly SceneObject _done = new("done", active: false)
    {
        Place.At(24, 30, 240, 32, Align.TopRight), new Row { Align = Align.MiddleRight },
        new SceneObject("tag") { Place.Size(height: 32), new Badge { Color = Style.Good }, new Localized("lbl_campaign_done") },
    };
    private readonly Label _number = new() { Role = Style.MenuEntry };
    private readonly Label _title = new() { Role = Style.NarrowHeadline, Fit = TextFit.Shrink };
    private readonly ProgressBar _bar = new();
    private readonly Label _progress = new() { Role = Style.TinyAmount, Align = Align.MiddleRight };
    private readonly Label _rewardsCaption = new() { Role = Style.Caption, Color = Style.SecondText };
    private readonly RewardLine _rewards = new();

    /// <summary>Only looks like a button: clicks go to the tile.</summary>
    private readonly Button _go = new() { Role = Style.Primary, CatchesPointer = false, EndIcon = Vantra.Ui.Icon.Forward };

    /// <summary>Replaces the button when there is nothing to win now.</summary>
    private SceneObject _foot = null!;
    private readonly Label _sentence = new() { Role = Style.Detail, Color = Style.SecondText, Wraps = true };
    private readonly SceneObject _arrow = new("arrow") { Place.At(0, 0, 24, 24, Align.MiddleRight), new Image { Sprite = Vantra.Ui.Icon.Forward, Color = Style.SecondText } };

    public Button Button { get; } = new() { Role = Style.Tile };
    public RawImage Icon { get; } = new();

    public SceneObject Build()
    {
        _foot = new("foot")
        {
            Place.At(28, 612, 380, 74), new SceneObject("rule") { Place.Across(0, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("sentence") { Place.Fill(0, 14, 40), _sentence, new Localized() }, new SceneObject("end") { Place.Fill(0, 14), _arrow },
        };
        return new("chapter")
        {
            Place.Size(Width, Height), this, Button, new UILockedTileClickHandler(),
            new SceneObject("window") { Place.Fill(2, 2, 2, 2), new Mask { Radius = 10 }, new SceneObject("picture") { Place.At(0, -262, 432, 864), Icon } },
            new SceneObject("ground")
            {
                Place.Fill(2, 300, 2, 2),
                new Gradient { IsUpright = true, Stops = [new(0, Style.Night.WithAlpha(0)), new(.42f, Style.Night.WithAlpha(.8f)), new(.7f, Style.Night.WithAlpha(.96f))], Radius = 10 },
            },
            new SceneObject("sky") { Place.Across(2, 150, 2, 2), new Gradient { IsUpright = true, First = Style.Night.WithAlpha(.7f), Second = Style.Night.WithAlpha(0), Radius = 10 } },
            _night, _lock, _done,
            new SceneObject("number") { Place.At(28, 20, 100, 64), _number },
            new SceneObject("title") { Place.At(28, 452, 380, 50), _title, new Localized() },
            new SceneObject("bar") { Place.At(28, 520, 300, 10), _bar },
            new SceneObject("progress") { Place.At(328, 508, 80, 34), _progress },
            new SceneObject("gain")
            {
                Place.At(28, 548, 380, 48), new SceneObject("caption") { Place.At(0, 0, 150, 48), _rewardsCaption, new Localized() },
                _rewards.Build(Place.Fill(130), Style.SmallAmount, spacing: 24, Align.MiddleRight),
            },
            new SceneObject("go") { Place.At(34, 612, 368, 80), _go, new Localized() }, _foot,
        };
    }

    public void Setup(CampaignChapterTileModel tile)
    {
        var (isLocked, isOpen) = (tile is { Passed: false, Locked: true }, !tile.Passed && !tile.Locked);
        _night.SetActive(isLocked);
        _lock.SetActive(isLocked);
        _done.SetActive(tile.Passed);
        _go.Object.SetActive(isOpen);
        _go.Localize(tile.ProgressPercent > 0 ? "lbl_go_on_btn" : "lbl_campaign_begin_btn");
        _foot.SetActive(!isOpen);
        _arrow.SetActive(tile.Passed);
        _sentence.Localize(tile.Passed ? "lbl_campaign_again" : "lbl_completechapterfirst");

        Icon.Window = new(tile.Offset, 0, PictureShare, 1);
        Icon.LoadFromAssetRef(tile.Balance.FullImage).Forget();
        _number.Text = tile.Balance.Order.ToString("00", CultureInfo.InvariantCulture);
        _title.Localize(tile.Balance.TitleId);
        _number.OwnColor = isOpen ? Style.Text : Style.SecondText;
        _title.OwnColor = isLocked ? Style.SecondText : Style.Text;
        _progress.Text = Amounts.FormatPercent(MathF.Round(tile.ProgressPercent));
        (_bar.Value, _bar.OwnColor) = (tile.ProgressPercent / 100, tile.Passed ? Style.Good : Style.Text);
        _rewardsCaption.Localize(tile.Passed ? "lbl_campaign_rewards_won" : "lbl_campaign_to_win");
        _rewards.Show(tile.Balance.CompletionReward);
    }
}
