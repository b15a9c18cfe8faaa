using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Says that the car is in the workshop; the player may wait or pay to finish now. Closes when the time is over.</summary>
public sealed class CustomizeTimerPopup : BaseScreen<CustomizeTimerPopup>
{
    private WorkshopSlot _slot = null!;
    private WorkshopJob? _work;

    private readonly Label _title = new();
    private readonly Label _text = new();
    private readonly Countdown _busyTimer = new();
    private readonly ProgressBar _bar = new() { Color = Style.Wait };
    private readonly Button _wait = new() { Role = Style.Primary };
    private readonly SkipButton _skip = new();

    public static Task Open(WorkshopSlot slot)
    {
        if (Services.User.GetUserCarByServerId(slot.HolderId) is not { State: { } car }) return Task.CompletedTask;
        Screen.Show(slot, (WorkshopJob.Of(car) ?? new(slot.SlotType, slot.HoldUntil, default)) with { End = slot.HoldUntil }, car.Balance.CarName);
        return Open();
    }

    protected override void OnWake()
    {
        _wait.SetAction(Leave);
        _skip.Button.SetAction(() =>
        {
            TimerSkip.End(_slot).Forget();
            Leave();
        });
        _busyTimer.Finished += Leave;
    }

    protected override void OnEnable() => UserInterface.Current.Select(_wait);

    protected override void Update()
    {
        if (_work is not null) _bar.Value = MathF.Round(_work.Progress * 324) / 324;
    }

    private static void Leave() => Close().Forget();

    private void Show(WorkshopSlot slot, WorkshopJob work, string carName)
    {
        (_slot, _work) = (slot, work);
        _title.Localize(work.Title);
        _text.Localize(work.Type switch
        {
            WorkshopSlotType.Upgrade => "lbl_work_upgrade",
            WorkshopSlotType.Customization => "lbl_work_styling",
            _ => "lbl_work_service",
        }, carName);
        _busyTimer.Show(work.End);
        _bar.Object.SetActive(work.Length > TimeSpan.Zero);
        _skip.Show(work.End);
    }

    [Address("Screens/CustomizeTimerPopup")]
    private static SceneObject Template() => new CustomizeTimerPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Button finish = new();
        var popup = PopupFrame.Build(
            new("Timer") { this },
            PopupFrame.Head(_title), PopupFrame.Text(_text),
            new SceneObject("time left")
            {
                Place.Size(height: 112), new Panel { Role = Style.Field },
                new SceneObject("clock") { Place.At(28, 0, 36, 36, Align.MiddleLeft), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
                _busyTimer.Build(Place.At(90, 0, 210, 80, Align.MiddleLeft), new(64, 850, 75), Align.MiddleLeft),
                new SceneObject("bar") { Place.At(28, 0, 324, 10, Align.MiddleRight), _bar },
            },
            PopupFrame.Answers(_wait, finish));
        _skip.Attach(finish);
        _wait.Localize("lbl_wait_btn");
        return popup;
    }
}
