using QVX.SerializationData.Balance.Impl;
using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The service that runs, on a panel of 436×440, with the way to its end.</summary>
public sealed class RunningServiceView : UiComponent
{
    private CarWork? _work;

    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Countdown Time { get; private set; } = null!;
    [Authored] public ProgressBar Bar { get; private set; } = null!;
    [Authored] public Label Result { get; private set; } = null!;
    [Authored] public SkipButton Skip { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Title, Bar) = (new() { Role = Style.PanelCaption, Color = Style.Wait, Align = Align.Center }, new() { Color = Style.Wait });
        Result = new() { Role = Style.Detail, Color = Style.SecondText, Align = Align.Center, Fit = TextFit.Shrink };
        return new("running")
        {
            place, this, new Panel(),
            new SceneObject("title") { Place.At(28, 28, 380, 32), Title, new Localized() },
            (Time = new()).Build(Place.At(28, 70, 380, 104), Style.Countdown, Align.Center, Style.Text),
            new SceneObject("bar") { Place.At(28, 206, 380, 10), Bar },
            new SceneObject("result") { Place.At(28, 236, 380, 40), Result, new Localized() },
            (Skip = new()).Build(Place.At(38, 312, 360, 100)),
        };
    }

    /// <param name="restoreTo">In percent.</param>
    public void Repaint(DurabilityScreenModel model, int restoreTo)
    {
        _work = new(WorkshopSlotType.Maintenance, model.MaintenanceEnd, model.CurrentMaintenanceDuration);
        Title.Localize(model.MaintenanceType == MaintenanceType.Free ? "lbl_service_basic" : "lbl_service_full");
        Result.Localize("lbl_service_back", $"<color=white>{restoreTo}%</color>");
        Time.Show(_work.End);
        Skip.Show(_work.End);
        Skip.Button.IsInteractable = !model.IsWaiting;
        Update();
    }

    protected override void Update()
    {
        if (_work is not null) Bar.Value = MathF.Round(_work.Progress * 380) / 380;
    }
}
