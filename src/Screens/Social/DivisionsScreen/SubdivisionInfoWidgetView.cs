using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's level, 436×728: the progress in it, and the rewards.</summary>
public sealed class SubdivisionInfoWidgetView : UiComponent
{
    private SceneObject _content = null!;
    private readonly SubdivisionIconView _emblem = new();
    private readonly SubdivisionNameView _rank = new();
    private readonly SubdivisionScoreView _score = new();
    private readonly SubdivisionProgressView _progress = new();

    public Button Info { get; } = new() { Role = Style.Tool, Icon = Icon.Info };
    public RewardLine RaceReward { get; } = new();

    /// <summary>The icon of the promotion at the end of the bar.</summary>
    public Image Promotion { get; } = new();
    public SubdivisionRewardInfoView Reward { get; } = new();

    public SceneObject Build(RectTransform place)
    {
        _content = new("content", active: false)
        {
            _emblem.Build(134, 40, 168), new SceneObject("info") { Place.At(348, 24, 64, 64), Info }, _rank.Build(Place.At(28, 232, 380, 104)),
            _score.Build(Place.At(28, 364, 330, 52)), new SceneObject("promotion") { Place.At(364, 368, 44, 44), Promotion },
            _progress.Build(Place.At(28, 424, 380, 44)),
            new SceneObject("rule") { Place.At(28, 492, 380, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("win")
            {
                Place.At(28, 512, 380, 64), new SceneObject("caption")
                {
                    Place.Fill(right: 250), new Label { Role = Style.RowTitle, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_divisions_win"),
                },
                RaceReward.Build(Place.Fill(130), Style.SmallAmount, spacing: 20, Align.MiddleRight),
            },
            Reward.Build(Place.At(20, 600, 396, 100)),
        };
        return new("rank") { place, this, new Panel(), _content };
    }

    public void Repaint(DivisionsScreenModel model)
    {
        _content.SetActive(model.SubdivisionBalance is not null);
        if (model is not { SubdivisionBalance: { } subdivision, PlayerCurrentCar: { } carClass }) return;
        _emblem.Repaint(new SubdivisionIconModel().Set(subdivision));
        _rank.Repaint(model.SubdivisionNameModel);
        _score.Repaint(new SubdivisionScoreModel().Set(model.PlayerPoints, subdivision));
        _progress.Repaint(new SubdivisionProgressModel().Set(model.PlayerPoints, subdivision));
        Promotion.Object.SetActive(!model.IsFinalDivision);
        Promotion.LoadFromAssetRef(subdivision.SubdivisionRank.RankPromotionIcon);
        RaceReward.Show(ClientDivisionsHelper.GetReward(subdivision.GetRaceReward(carClass, isWinner: true)));
        Reward.Repaint(model.IsFinalDivision, model.SubdivisionLeaderBoard, subdivision, carClass);
    }
}
