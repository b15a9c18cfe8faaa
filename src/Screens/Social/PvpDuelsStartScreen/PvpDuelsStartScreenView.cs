using Balance.Assets;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class PvpDuelsStartScreenView : ScreenView<PvpDuelsStartScreenModel>
{
    private readonly UIPool<RaceSettingItemView> _raceSettings = new();

    [Authored] public required CarDescriptionView CarView { get; init; }
    [Authored] public required UIPrice RacePrice { get; init; }
    [Authored] public required Label DistanceText { get; init; }
    [Authored] public required RaceSettingItemView RaceSettingItemView { get; init; }
    [Authored] public required Button StartButton { get; init; }
    [Authored] public required GarageTile ChangeCarButton { get; init; }
    [Authored] public required GarageTile LeaderboardButton { get; init; }

    public void Init(PvpDuelsStartScreenPresenter presenter)
    {
        StartButton.AddClick(presenter.OnStartRace);
        ChangeCarButton.Button.AddClick(presenter.OnChangeCar);
        LeaderboardButton.Button.AddClick(presenter.OnOpenLeaderboard);
    }

    public override void Repaint(PvpDuelsStartScreenModel model)
    {
        CarView.Object.SetActive(model.Car is not null);
        StartButton.Object.SetActive(model.Car is not null);
        if (model.Car is not null) CarView.Repaint(model.Car);
        DistanceText.Text = DistanceToTextSo.Default.ConvertDistanceToText(model.Distance);
        _raceSettings.Rebuild(model.RaceSettings, RaceSettingItemView, static (row, setting, _) => row.Repaint(setting));
        RacePrice.Display(model.RacePrice.Item, model.RacePrice.Amount);
        (StartButton.EndIcon, StartButton.EndText) = (model.RacePrice.Item?.Icon.Load<Sprite>(), Amounts.Write(model.RacePrice.Amount));
    }
}
