using QVX.SerializationData.Items;
using Vantra;

namespace QVX.UI;

/// <summary>Shows the contents of a daily reward that requires more points.</summary>
public sealed class MissionsDailyRewardPopup : RewardPopup<MissionsDailyRewardPopup, MissionsDailyRewardPopupPresenter>
{
    public static void Open(ItemArray rewards, int claimableAmount)
    {
        GetPresenter().Setup(rewards, claimableAmount);
        Open().Forget();
    }

    [Address("Screens/MissionsDailyRewardPopup")]
    private static SceneObject Template() => new MissionsDailyRewardPopup().Build();
}

public sealed class MissionsDailyRewardPopupPresenter : RewardPopupPresenter
{
    private int _claimableAmount;

    public void Setup(ItemArray rewards, int claimableAmount)
    {
        Setup(rewards);
        _claimableAmount = claimableAmount;
    }

    public override async Task UpdateModel()
    {
        await base.UpdateModel();
        (Model.HeaderText, Model.DescriptionText) = ("lbl_missions_dailyrewards".Localize(), "lbl_dailyscore_claim".Localize(_claimableAmount));
    }

    public override void OnClickClose() => MissionsDailyRewardPopup.Close().Forget();
}
