using QVX.SerializationData.Items;
using Vantra;

namespace QVX.UI;

/// <summary>Lists everything that a reward of the divisions contains.</summary>
public sealed class DivisionsRewardPopup : RewardPopup<DivisionsRewardPopup, DivisionsRewardPopupPresenter>
{
    public static void Open(ItemArray rewardItems)
    {
        GetPresenter().Setup(rewardItems);
        Open().Forget();
    }

    [Address("Screens/DivisionsRewardPopup")]
    private static SceneObject Template() => new DivisionsRewardPopup().Build();
}

public sealed class DivisionsRewardPopupPresenter : RewardPopupPresenter
{
    public override async Task UpdateModel()
    {
        await base.UpdateModel();
        (Model.HeaderText, Model.DescriptionText) = ("lbl_racescr_rewards".Localize(), "lbl_get_items".Localize());
    }

    public override void OnClickClose() => DivisionsRewardPopup.Close().Forget();
}
