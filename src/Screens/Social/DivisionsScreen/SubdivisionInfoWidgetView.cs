using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's level, 436×728: how far he is, and what he races for.</summary>
public sealed class SubdivisionInfoWidgetView : UiComponent
{
    [Authored] public SceneObject Content { get; private set; } = null!;
    [Authored] public SubdivisionIconView Emblem { get; private set; } = null!;
    [Authored] public Button Info { get; private set; } = null!;
    [Authored] public SubdivisionNameView Rank { get; private set; } = null!;
    [Authored] public SubdivisionScoreView Score { get; private set; } = null!;
    [Authored] public SubdivisionProgressView Progress { get; private set; } = null!;
    [Authored] public RewardLine RaceReward { get; private set; } = null!;
    [Authored] public SubdivisionRewardInfoView Reward { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Emblem, Info, Rank, Score, Progress, RaceReward, Reward) = (new(), new() { Role = Style.Tool, Icon = Icon.Info }, new(), new(), new(), new(), new());
        Content = new("content", active: false)
        {
            Emblem.Build(134, 40, 168), new SceneObject("info") { Place.At(348, 24, 64, 64), Info }, Rank.Build(Place.At(28, 232, 380, 104)),
            Score.Build(Place.At(28, 364, 380, 52)), Progress.Build(Place.At(28, 424, 380, 44)),
            new SceneObject("rule") { Place.At(28, 492, 380, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("win")
            {
                Place.At(28, 512, 380, 64), new SceneObject("caption") { Place.Fill(right: 250), new Label { Role = Style.RowTitle, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_divisions_win") },
                RaceReward.Build(Place.Fill(130), Style.SmallAmount, spacing: 20, Align.MiddleRight),
            },
            Reward.Build(Place.At(20, 600, 396, 100)),
        };
        return new("rank") { place, this, new Panel(), Content };
    }

    public void Repaint(DivisionsScreenModel model)
    {
        Content.SetActive(model.SubdivisionBalance is not null);
        if (model is not { SubdivisionBalance: { } subdivision, PlayerCurrentCar: { } carClass }) return;
        Emblem.Repaint(new SubdivisionIconModel().Set(subdivision));
        Rank.Repaint(model.SubdivisionNameModel);
        Score.Repaint(new SubdivisionScoreModel().Set(model.PlayerPoints, subdivision));
        Progress.Repaint(new SubdivisionProgressModel().Set(model.PlayerPoints, subdivision));
        RaceReward.Show(ClientDivisionsHelper.GetReward(subdivision.GetRaceReward(carClass, isWinner: true)));
        Reward.Repaint(model.IsFinalDivision, model.SubdivisionLeaderBoard, subdivision, carClass);
    }
}
