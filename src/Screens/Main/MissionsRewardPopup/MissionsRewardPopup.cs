using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows all rewards that were claimed together. They belong to the player already, so there is only one button.</summary>
public sealed class MissionsRewardPopup : RewardPopup<MissionsRewardPopup, MissionsRewardPopupPresenter>
{
    public static void Open(ItemArray rewards, Action onClosed)
    {
        GetPresenter().Setup(rewards);
        Screen._onClosed = onClosed;
        Open().Forget();
    }

    private Action? _onClosed;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.ClaimButton);
    }

    protected override void OnLeftStack()
    {
        var onClosed = _onClosed;
        _onClosed = null;
        onClosed?.Invoke();
    }

    [Address("Screens/MissionsRewardPopup")]
    private static SceneObject Template()
    {
        var popup = new MissionsRewardPopup().Build();
        popup.Get<RewardPopupView>()!.ClaimButton.Localize("lbl_take_btn");
        return popup;
    }
}

public sealed class MissionsRewardPopupPresenter : RewardPopupPresenter
{
    public override async Task UpdateModel()
    {
        await base.UpdateModel();
        (Model.HeaderText, Model.DescriptionText, Model.ShowClaimButton) = ("lbl_get_items".Localize(), "", true);
    }

    public override void OnClickClose() => MissionsRewardPopup.Close().Forget();
    public override void OnClickClaim() => OnClickClose();
}
