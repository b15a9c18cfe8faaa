using QVX.SerializationData.Balance.Impl;
using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The running service, on a panel of 436×440, with its progress and a button to skip it.</summary>
public sealed class RunningServiceView : UiComponent
{
    private readonly Label _title = new() { Role = Style.PanelCaption, Color = Style.Wait, Align = Align.Center };
    private readonly ProgressBar _bar = new() { Color = Style.Wait };
    private readonly Label _result = new() { Role = Style.Detail, Color = Style.SecondText, Align = Align.Center, Fit = TextFit.Shrink };
    private WorkshopJob? _work;

    public Countdown Time { get; } = new();
    public SkipButton Skip { get; } = new();

    public SceneObject Build(RectTransform place) => new("running")
    {
        place, this, new Panel(),
        new SceneObject("title") { Place.At(28, 28, 380, 32), _title, new Localized() },
        Time.Build(Place.At(28, 70, 380, 104), Style.Countdown, Align.Center, Style.Text),
        new SceneObject("bar") { Place.At(28, 206, 380, 10), _bar },
        new SceneObject("result") { Place.At(28, 236, 380, 40), _result, new Localized() },
        Skip.Build(Place.At(38, 312, 360, 100)),
    };

    /// <param name="restoreTo">The condition after the service, in percent.</param>
    public void Repaint(DurabilityScreenModel model, int restoreTo)
    {
        _work = new(WorkshopSlotType.Maintenance, model.MaintenanceEnd, model.CurrentMaintenanceDuration);
        _title.Localize(model.MaintenanceType == MaintenanceType.Free ? "lbl_service_basic" : "lbl_service_full");
        _result.Localize("lbl_service_back", $"<color=white>{Amounts.FormatPercent(restoreTo)}</color>");
        Time.Show(_work.End);
        Skip.Show(_work.End);
        Skip.Button.IsInteractable = !model.IsWaiting;
        Update();
    }

    protected override void Update()
    {
        if (_work is not null) _bar.Value = MathF.Round(_work.Progress * 380) / 380;
    }
}
