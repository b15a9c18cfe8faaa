using Balance.Assets;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DivisionsScreenView : ScreenView<DivisionsScreenModel>
{
    [Authored] public required Button Race { get; init; }
    [Authored] public required LeadersBoardView LeadersBoard { get; init; }
    [Authored] public required SubdivisionInfoWidgetView SubdivisionInfo { get; init; }

    public void Init(DivisionsScreenPresenter presenter)
    {
        Race.SetAction(presenter.StartRace);
        LeadersBoard.Info.SetAction(presenter.OpenDivisionsInfo);
        SubdivisionInfo.Info.SetAction(presenter.OpenDivisionsProgressInfo);
        SubdivisionInfo.Reward.Init(presenter.OpenDivisionsPromotionRewardInfo);
    }

    public override void Repaint(DivisionsScreenModel model)
    {
        Race.IsInteractable = model is { SubdivisionBalance: not null, IsStarting: false };
        ShowCost();
        LeadersBoard.Repaint(model);
        SubdivisionInfo.Repaint(model);
    }

    private void ShowCost()
    {
        var mode = Services.Player.Context?.GameBalance.RaceModes.FirstOrDefault(static mode => mode.Mode == RaceMode.Divisions);
        var cost = new RaceModeModel(mode, Services.Player.CurrentCarBalance, isUnlocked: true);
        cost.Update();
        Race.ShowCost(cost);
    }
}
