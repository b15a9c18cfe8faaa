using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The reward that the player is racing for: that of the next level, or on the last one that of their place. A press lists all of it.</summary>
public sealed class SubdivisionRewardInfoView : UiComponent
{
    private static readonly ControlStyle Look = Style.Row with { Normal = Style.Row.Normal with { Box = Style.Row.Normal.Box! with { Fill = Color.White.WithAlpha(.03f) } } };

    private readonly Button _button = new() { Role = Look };
    private readonly Label _text = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    private readonly UIPrice _amount = new();

    /// <summary>Shown instead of the amount when the player already has the reward.</summary>
    private readonly SceneObject _tick = new("tick", active: false) { Place.At(56, 0, 28, 28, Align.MiddleRight), new Image { Sprite = Icon.Check, Color = Style.Good } };

    public SceneObject Build(RectTransform place, TextStyle? role = null) => new("reward")
    {
        place, this, _button,
        new SceneObject("text") { Place.Fill(20, 0, 212), _text, new Localized() },
        _amount.Build(Place.At(52, 0, 150, 56, Align.MiddleRight), role ?? Style.MediumAmount, Align.MiddleRight), _tick,
        new SceneObject("arrow") { Place.At(20, 0, 24, 24, Align.MiddleRight), new Image { Sprite = Icon.Forward, Color = Style.SecondText } },
    };

    public void Init(Action action) => _button.SetAction(action);

    public void Repaint(bool isFinalDivision, List<LeaderboardItem> leaderBoardList, SubdivisionBalance balance, CarClassBalance carClass)
    {
        var reward = ClientDivisionsHelper.GetUserDivisionReward(balance, leaderBoardList, isFinalDivision, carClass);
        var isRewarded = !isFinalDivision && new DivisionsHelper(Services.User.Game).IsRewarded(balance, carClass);
        _text.Localize(isFinalDivision ? "lbl_divisions_leaderboard_reward" : "lbl_division_prom_reward");
        // On the last level, the reward depends on the player's place, which is unknown until the leaderboard is loaded.
        _button.Object.SetActive(reward is not null && (!isFinalDivision || leaderBoardList.Exists(static row => row.PlayerId == Services.User.Game.PlayerId)));
        _button.IsInteractable = !isRewarded;
        _amount.Object.SetActive(!isRewarded);
        _tick.SetActive(isRewarded);
        if (reward?.GetRewardDescription().GuaranteedRewards.Items is [var first, ..]) _amount.DisplayAmount(first.Item, first.Amount);
    }
}
