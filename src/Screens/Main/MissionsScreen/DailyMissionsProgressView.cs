using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The points of the day and the daily rewards that they unlock, on a panel of 1792×200.</summary>
public sealed class DailyMissionsProgressView : UiComponent
{
    private readonly Label _points = new() { Role = Style.Place };
    private UITimer _timer = null!;
    private readonly ProgressBar _bar = new();
    private readonly UIPool<DailyRewardSliderView> _rewardPositionSliders = new();
    private MissionsScreenPresenter _presenter = null!;

    public Label MaxPoints { get; } = new() { Role = Style.Figure, Color = Style.QuietText };
    public Button Info { get; } = new() { Role = Style.Tool, Icon = Icon.Info };

    /// <summary>The first daily reward that can be claimed.</summary>
    public DailyRewardSliderView? FirstAvailable { get; private set; }

    public SceneObject Build(RectTransform place)
    {
        Label time = new() { Role = Style.Note, Color = Style.SecondText, Fit = TextFit.Shrink };
        _timer = new() { TimeLabel = time };
        return new("day")
        {
            place, this, new Panel(),
            new SceneObject("caption") { Place.At(28, 22, 190, 28), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_daily_mission") },
            new SceneObject("info") { Place.At(222, 20, 48, 48), Info },
            new SceneObject("points")
            {
                Place.At(28, 56, 270, 100), new Row { Spacing = 14 }, new SceneObject("now") { _points },
                new SceneObject("most") { Place.Size(120, 100), new SceneObject("number") { Place.Fill(0, 22), MaxPoints } },
            },
            new SceneObject("time") { Place.At(28, 156, 270, 28), time, _timer },
            new SceneObject("bar") { Place.At(320, 86, 1400, 12), _bar, _rewardPositionSliders.First(static () => new DailyRewardSliderView().Build()) },
        };
    }

    public void Init(MissionsScreenPresenter presenter)
    {
        _presenter = presenter;
        Info.SetAction(presenter.OnShowInfo);
    }

    public void Repaint(MissionsScreenModel model)
    {
        var max = model.MaxPoints > 0 ? model.MaxPoints : model.DailyRewards.Select(static step => step.Balance.CurrencyRequired).DefaultIfEmpty().Max();
        (_points.Text, MaxPoints.Text) = ($"{model.Points}", $"/{max}");
        _bar.Value = max > 0 ? (float)model.Points / max : 0;
        _rewardPositionSliders.Rebuild(model.DailyRewards, (marker, step, _) => marker.Repaint(step, max), (marker, _) => marker.Init(_presenter));
        FirstAvailable = null;
        for (var i = model.DailyRewards.Count - 1; i >= 0; i--)
            if (model.DailyRewards[i].State == DailyRewardState.Available) FirstAvailable = _rewardPositionSliders[i];
        ShowTime(model.TimeLeft);
    }

    private void ShowTime(TimeSpan? left)
    {
        _timer.Object.SetActive(left > TimeSpan.Zero);
        if (left > TimeSpan.Zero) _timer.Setup(left.Value, "lbl_missions_new".Localize(TimeFormatExtensions.FormatFor(left.Value)));
    }
}
