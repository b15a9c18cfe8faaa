using Balance.Assets;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DivisionsScreenView : ScreenView<DivisionsScreenModel, DivisionsScreenPresenter>
{
    private readonly LeadersBoardView _leadersBoard = new();
    private readonly SubdivisionInfoWidgetView _subdivisionInfo = new();

    public Button Race { get; } = new() { Role = Style.Primary };

    protected override SceneObject Build()
    {
        var screen = Motion.Screen(new("Divisions")
        {
            this,
            NightVeils.Build(),
            _subdivisionInfo.Build(Place.OnScreen(64, 144, 436, 728)),
            _leadersBoard.Build(Place.OnScreen(1420, 144, 436, 728)),
            new SceneObject("race") { Place.OnScreen(1433, 888, 410, 128), Race.AddClick(Presenter.StartRace), new Localized("lbl_quick_race") },
            new TopWidget().Build("lbl_divisions_mode"),
        });
        _leadersBoard.Info.SetAction(Presenter.OpenDivisionsInfo);
        _subdivisionInfo.Info.SetAction(Presenter.OpenDivisionsProgressInfo);
        _subdivisionInfo.Reward.Init(Presenter.OpenDivisionsPromotionRewardInfo);
        return screen;
    }

    public override void Repaint(DivisionsScreenModel model)
    {
        Race.IsInteractable = model is { SubdivisionBalance: not null, IsStarting: false };
        ShowCost();
        _leadersBoard.Repaint(model);
        _subdivisionInfo.Repaint(model);
    }

    private void ShowCost()
    {
        var mode = Services.User.GameContext?.GameBalance.RaceModes.FirstOrDefault(static mode => mode.Mode == RaceMode.Divisions);
        var cost = new RaceModeModel(mode, Services.User.CurrentCarBalance, isUnlocked: true);
        cost.Update();
        Race.ShowCost(cost);
    }
}
