/*
 * Builds one prize row and fills it in Repaint, which writes the range of places and the reward,
 * and lights a background and the text when the player's own place lies in that range.
 */
using QVX.SerializationData.Balance.Impl.Stakes;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The prize for a range of places on a leaderboard, 76 high.</summary>
public sealed class PvpLeaderboardRewardsView : UiComponent
{
    private static readonly BoxStyle Own = new() { Fill = Color.Parse("#202938"), Radius = 10, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.18f) };

    private readonly SceneObject _ownBackground = new("own") { Place.Fill(), new Panel { Role = Own } };
    private readonly Label _rewardsName = new() { Role = Style.PanelFigure };

    public RewardLine Rewards { get; } = new();

    public SceneObject Build() => new("prize")
    {
        Place.Size(height: 76), this, _ownBackground, new SceneObject("places") { Place.At(12, 0, 140, 76), _rewardsName },
        Rewards.Build(Place.At(14, 0, 270, 76, Align.TopRight), Style.SmallAmount, spacing: 18, Align.MiddleRight),
    };

    public void Repaint(LeaderboardRewardsBalance band, long ownPlace)
    {
        // Both ends count: in a band from 4 to 10, places 4 and 10 are the player's own and 11 is
        // not. A place of 0 lies outside a band that starts at 1.
        var isOwn = ownPlace >= band.PlaceFrom && ownPlace <= band.PlaceTo;
        _ownBackground.SetActive(isOwn);
        _rewardsName.Text = band.PlaceFrom == band.PlaceTo ? $"{band.PlaceFrom}" : $"{band.PlaceFrom} – {band.PlaceTo}";
        _rewardsName.Color = isOwn ? Style.Go : Style.SecondText;
        Rewards.Show(band.Reward);
    }
}
