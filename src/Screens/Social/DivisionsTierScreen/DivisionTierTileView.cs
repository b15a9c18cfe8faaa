using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using SerializationData.Balance.Impl.Campaign;
using SharedClient;
using Vantra;

namespace QVX.UI;

/// <summary>A class of the ranked races. Only the one that the player drives can be opened, and shows their level.</summary>
public sealed class DivisionTierTileView : ClassTileView
{
    public bool CanOpen { get; private set; }

    public void Setup(DivisionsTierScreenPresenter presenter, CampaignClassBalance tier, DivisionSeasonBalance? season)
    {
        var carClass = tier.AllowedCarClass;
        var (isActive, isDriven) = (season?.ActiveCarClasses.Contains(carClass) == true, CampaignClassesScreenPresenter.IsDriven(carClass));
        CanOpen = isActive && isDriven;
        Paint(tier, isLocked: !isActive, canGo: CanOpen);
        Go.Localize("lbl_go_on_btn");
        Action press = !isActive ? presenter.OnShowInfoPopup : isDriven ? presenter.OpenTier : () => CampaignClassesScreenPresenter.AskForCar(carClass);
        Button.SetAction(() =>
        {
            UIClickHelper.NotifyTileClicked(Object, isLocked: !isActive);
            press();
        });
        if (CanOpen) ShowRank(carClass);
        else if (isActive) Line.Localize("lbl_choosecartoplay", carClass.TitleId);
        else Line.Localize("lbl_coming_soon");
    }

    private void ShowRank(CarClassBalance carClass)
    {
        if (ClientDivisionsHelper.GetActiveSubdivision(carClass) is not { } subdivision)
        {
            Line.Localize("");
            return;
        }
        var name = new SubdivisionNameModel().Set(subdivision);
        Line.Localize("lbl_divisions_rank", name.Rank, subdivision.SubdivisionRank.RankLevel);
        Line.OwnColor = name.Color;
    }
}
