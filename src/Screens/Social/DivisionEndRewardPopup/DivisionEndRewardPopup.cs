using QVX.SerializationData.Items;
using Vantra;

namespace QVX.UI;

/// <summary>What a season has brought. It is paid already.</summary>
public sealed class DivisionEndRewardPopup : RewardPopup<DivisionEndRewardPopup, DivisionEndRewardPopupPresenter>
{
    public static Task Open(ItemArray rewardItems, int seasonNumber)
    {
        GetPresenter().Setup(rewardItems, seasonNumber);
        return Open();
    }

    [Address("Screens/DivisionEndRewardPopup")]
    private static SceneObject Template() => new DivisionEndRewardPopup().Build();
}

public sealed class DivisionEndRewardPopupPresenter : RewardPopupPresenter
{
    private int _seasonNumber;

    public void Setup(ItemArray rewardItems, int seasonNumber)
    {
        Setup(rewardItems);
        _seasonNumber = seasonNumber;
    }

    public override async Task UpdateModel()
    {
        await base.UpdateModel();
        (Model.ShowClaimButton, Model.HeaderText, Model.DescriptionText) = (true, "lbl_racescr_rewards".Localize(), "lbl_divisions_completed_rewards".Localize(_seasonNumber));
    }

    public override void OnClickClose() => DivisionEndRewardPopup.Close().Forget();
    public override void OnClickClaim() => OnClickClose();
}
