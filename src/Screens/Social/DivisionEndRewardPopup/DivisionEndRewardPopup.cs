using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>Shows the reward of a season, which is already paid, and the place it is for. There is one for each class in which the player raced.</summary>
public sealed class DivisionEndRewardPopup : RewardPopup<DivisionEndRewardPopup, DivisionEndRewardPopupPresenter>
{
    public static Task Open(PlayerRewardNotify reward)
    {
        GetPresenter().Setup(reward);
        return Open();
    }

    [Address("Screens/DivisionEndRewardPopup")]
    private static SceneObject Template() => new DivisionEndRewardPopup().Build();
}

public sealed class DivisionEndRewardPopupPresenter : RewardPopupPresenter
{
    private PlayerRewardNotify _reward = new();
    private CarClassBalance? _class;

    public void Setup(PlayerRewardNotify reward)
    {
        Setup(reward.Reward);
        (_reward, _class) = (reward, DivisionsHelper.FindCarClass(reward.SubdivisionCode, Services.Balance.DivisionSeasonBalance?.ActiveCarClasses ?? []));
    }

    public override async Task UpdateModel()
    {
        await base.UpdateModel();
        (Model.ShowClaimButton, Model.DescriptionText) = (true, "lbl_divisions_completed_rewards".Localize(_reward.SeasonNumber));
        Model.HeaderText = _class is null ? "lbl_racescr_rewards".Localize() : "lbl_divisions_place".Localize(_class.TitleId.Localize(), _reward.LeaderboardPlace);
    }

    public override void OnClickClose() => DivisionEndRewardPopup.Close().Forget();
    public override void OnClickClaim() => OnClickClose();
}
