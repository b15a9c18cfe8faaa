using QVX.SerializationData.Balance.Impl.Stakes;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What some places of a board win, 76 high.</summary>
public sealed class PvpLeaderboardRewardsView : UiComponent
{
    private static readonly BoxStyle Own = new() { Fill = Color.Parse("#202938"), Radius = 10, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.18f) };

    [Authored] public SceneObject OwnBackground { get; private set; } = null!;
    [Authored] public Label RewardsName { get; private set; } = null!;
    [Authored] public RewardLine Rewards { get; private set; } = null!;

    public SceneObject Build()
    {
        (RewardsName, Rewards) = (new() { Role = Style.PanelFigure }, new());
        OwnBackground = new("own") { Place.Fill(), new Panel { Role = Own } };
        return new("prize")
        {
            Place.Size(height: 76), this, OwnBackground, new SceneObject("places") { Place.At(12, 0, 140, 76), RewardsName },
            Rewards.Build(Place.At(14, 0, 270, 76, Align.TopRight), Style.SmallAmount, spacing: 18, Align.MiddleRight),
        };
    }

    public void Repaint(LeaderboardRewardsBalance band, long ownPlace)
    {
        var isOwn = ownPlace >= band.PlaceFrom && ownPlace <= band.PlaceTo;
        OwnBackground.SetActive(isOwn);
        RewardsName.Text = band.PlaceFrom == band.PlaceTo ? $"{band.PlaceFrom}" : $"{band.PlaceFrom} – {band.PlaceTo}";
        RewardsName.Color = isOwn ? Style.Go : Style.SecondText;
        Rewards.Show(band.Reward);
    }
}
