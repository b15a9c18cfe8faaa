using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows all rewards that were claimed together. They belong to the player already, so there is only one button.</summary>
public sealed class MissionsRewardPopup : RewardPopup<MissionsRewardPopup, MissionsRewardPopupPresenter>
{
    /// <param name="note">The key of a text above the rewards; null for none.</param>
    public static void Open(ItemArray rewards, string? note, Action onClosed)
    {
        GetPresenter().Setup(rewards, note);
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
    private string? _note;

    public void Setup(ItemArray rewards, string? note)
    {
        Setup(rewards);
        _note = note;
    }

    public override async Task UpdateModel()
    {
        await base.UpdateModel();
        (Model.HeaderText, Model.DescriptionText, Model.ShowClaimButton) = ("lbl_get_items".Localize(), _note?.Localize() ?? "", true);
    }

    public override void OnClickClose() => MissionsRewardPopup.Close().Forget();
    public override void OnClickClaim() => OnClickClose();
}
