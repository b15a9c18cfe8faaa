using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>Shows the reward of a season, which is already paid, and the place it is for. There is one for each class in which the player raced.</summary>
public sealed class DivisionEndRewardPopup : RewardPopup<DivisionEndRewardPopup, DivisionEndRewardPopupPresenter>
{
    /// <summary>Shows a reward. Completes when the popup is closed.</summary>
    /// <returns>Whether the player has closed it, and not an error, or a race that loads.</returns>
    public static async Task<bool> Show(PlayerRewardNotify reward)
    {
        var popup = Screen;
        popup.Presenter.Setup(reward);
        await Open();
        await Wait.Until(() => !popup.Exists() || !Screens.IsInStack<DivisionEndRewardPopup>() && !popup.IsActive);
        return popup.Presenter.IsRead;
    }

    protected override void GoBack() => Presenter.OnClickClose();

    [Address("Screens/DivisionEndRewardPopup")]
    private static SceneObject Template() => new DivisionEndRewardPopup().Build();
}

public sealed class DivisionEndRewardPopupPresenter : RewardPopupPresenter
{
    private PlayerRewardNotify _reward = new();
    private CarClassBalance? _class;

    /// <summary>Whether the player has closed the popup.</summary>
    public bool IsRead { get; private set; }

    public void Setup(PlayerRewardNotify reward)
    {
        Setup(reward.Reward);
        IsRead = false;
        (_reward, _class) = (reward, DivisionsHelper.FindCarClass(reward.SubdivisionCode, Services.Balance.DivisionSeasonBalance?.ActiveCarClasses ?? []));
    }

    public override async Task UpdateModel()
    {
        await base.UpdateModel();
        (Model.ShowClaimButton, Model.DescriptionText) = (true, "lbl_divisions_completed_rewards".Localize(_reward.SeasonNumber));
        Model.HeaderText = _class is null ? "lbl_racescr_rewards".Localize() : "lbl_divisions_place".Localize(_class.TitleId.Localize(), _reward.LeaderboardPlace);
    }

    public override void OnClickClose()
    {
        IsRead = true;
        DivisionEndRewardPopup.Close().Forget();
    }

    public override void OnClickClaim() => OnClickClose();
}
