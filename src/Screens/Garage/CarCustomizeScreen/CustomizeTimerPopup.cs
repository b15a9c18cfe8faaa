using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The car is in the workshop. The player may wait, or pay to have it now. It closes when the time is over.</summary>
public sealed class CustomizeTimerPopup : BaseScreen<CustomizeTimerPopup>
{
    private WorkshopSlot _slot = null!;
    private CarWork? _work;

    [Authored] public required Label Title { get; init; }
    [Authored] public required Label Text { get; init; }
    [Authored] public required Countdown BusyTimer { get; init; }
    [Authored] public required ProgressBar Bar { get; init; }
    [Authored] public required Button Wait { get; init; }
    [Authored] public required SkipButton Skip { get; init; }

    public static Task Open(WorkshopSlot slot)
    {
        if (Services.Player.GetUserCarByServerId(slot.HolderId) is not { State: { } car }) return Task.CompletedTask;
        Screen.Show(slot, (CarWork.Of(car) ?? new(slot.SlotType, slot.HoldUntil, default)) with { End = slot.HoldUntil }, car.Balance.CarName);
        return Open();
    }

    protected override void OnWake()
    {
        Wait.SetAction(Leave);
        Skip.Button.SetAction(() =>
        {
            TimerSkip.End(_slot).Forget();
            Leave();
        });
        BusyTimer.Finished += Leave;
    }

    protected override void OnEnable() => GameLoop.Current.Part<Interface>().Select(Wait);

    protected override void Update()
    {
        if (_work is not null) Bar.Value = MathF.Round(_work.Progress * 324) / 324;
    }

    private static void Leave() => Close().Forget();

    private void Show(WorkshopSlot slot, CarWork work, string carName)
    {
        (_slot, _work) = (slot, work);
        Title.Localize(work.Title);
        Text.Localize(work.Type switch
        {
            WorkshopSlotType.Upgrade => "lbl_work_upgrade",
            WorkshopSlotType.Customization => "lbl_work_styling",
            _ => "lbl_work_service",
        }, carName);
        BusyTimer.Show(work.End);
        Bar.Object.SetActive(work.Length > TimeSpan.Zero);
        Skip.Show(work.End);
    }

    [Address("Screens/CustomizeTimerPopup")]
    private static SceneObject Template()
    {
        Label title = new(), text = new();
        Countdown time = new();
        ProgressBar bar = new() { Color = Style.Wait };
        Button wait = new() { Role = Style.Primary }, finish = new();
        SkipButton skip = new();
        var popup = PopupFrame.Build(
            new("Timer")
            {
                new CustomizeTimerPopup { Options = { OpenAsPopup = true }, Title = title, Text = text, BusyTimer = time, Bar = bar, Wait = wait, Skip = skip },
            },
            PopupFrame.Head(title), PopupFrame.Text(text),
            new SceneObject("time left")
            {
                Place.Size(height: 112), new Panel { Role = Style.Field },
                new SceneObject("clock") { Place.At(28, 0, 36, 36, Align.MiddleLeft), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
                time.Build(Place.At(90, 0, 210, 80, Align.MiddleLeft), new(64, 850, 75), Align.MiddleLeft),
                new SceneObject("bar") { Place.At(28, 0, 324, 10, Align.MiddleRight), bar },
            },
            PopupFrame.Answers(wait, finish));
        skip.Attach(finish);
        wait.Localize("lbl_wait_btn");
        return popup;
    }
}
