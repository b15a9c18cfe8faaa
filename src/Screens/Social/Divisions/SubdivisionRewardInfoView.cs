using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What the player is racing for: the next level, or on the last one a good place. Pressed, it shows all of it.</summary>
public sealed class SubdivisionRewardInfoView : UiComponent
{
    private static readonly ControlStyle Look = Style.Row with { Normal = Style.Row.Normal with { Box = Style.Row.Normal.Box! with { Fill = Color.White.WithAlpha(.03f) } } };

    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public Label Text { get; private set; } = null!;
    [Authored] public UIPrice Amount { get; private set; } = null!;

    public SceneObject Build(RectTransform place, TextStyle? role = null)
    {
        (Button, Text, Amount) = (new() { Role = Look }, new() { Role = Style.RowTitle, Fit = TextFit.Shrink }, new());
        return new("reward")
        {
            place, this, Button,
            new SceneObject("text") { Place.Fill(20, 0, 210), Text, new Localized() },
            Amount.Build(Place.At(60, 0, 150, 56, Align.MiddleRight), role ?? Style.MediumAmount, Align.MiddleRight),
            new SceneObject("arrow") { Place.At(20, 0, 24, 24, Align.MiddleRight), new Image { Sprite = Icon.Forward, Color = Style.SecondText } },
        };
    }

    public void Init(Action action) => Button.SetAction(action);

    public void Repaint(bool isFinalDivision, List<LeaderboardItem> leaderBoardList, SubdivisionBalance balance, CarClassBalance carClass)
    {
        var reward = ClientDivisionsHelper.GetUserDivisionReward(balance, leaderBoardList, isFinalDivision, carClass);
        Text.Localize(isFinalDivision ? "lbl_divisions_leaderboard_reward" : "lbl_division_prom_reward");
        Button.Object.SetActive(reward is not null);
        if (reward?.GetRewardDescription().GuaranteedRewards.Items is [var first, ..]) Amount.DisplayAmount(first.Item, first.Amount);
    }
}
