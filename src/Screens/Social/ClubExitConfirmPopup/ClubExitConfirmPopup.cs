using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks before somebody leaves a club, or is sent away. Leaving the question means no.</summary>
public sealed class ClubExitConfirmPopup : BaseScreen<ClubExitConfirmPopup>
{
    private Action? _confirmCallback;

    [Authored] public required Label HeaderText { get; init; }
    [Authored] public required Label MessageText { get; init; }
    [Authored] public required SceneObject Wait { get; init; }
    [Authored] public required Label TimerText { get; init; }
    [Authored] public required Button ConfirmButton { get; init; }
    [Authored] public required Button CancelButton { get; init; }
    [Authored] public required Button CloseButton { get; init; }

    /// <param name="timeout">How long the player has to wait for the next club.</param>
    /// <param name="substitutions">Of both texts.</param>
    public static void Open(Action confirmCallback, string headerKey, string messageKey, string confirmKey, TimeSpan timeout = default, params object?[] substitutions)
    {
        var popup = Screen;
        popup._confirmCallback = confirmCallback;
        popup.HeaderText.Localize(headerKey, substitutions);
        popup.MessageText.Localize(messageKey, substitutions);
        popup.ConfirmButton.Localize(confirmKey);
        popup.Wait.SetActive(timeout > TimeSpan.Zero);
        popup.TimerText.Text = Write(timeout);
        popup.OpenAndSelect().Forget();
    }

    protected override void OnLeftStack() => _confirmCallback = null;

    protected override void OnWake()
    {
        ConfirmButton.SetAction(() =>
        {
            var confirmed = _confirmCallback;
            Close().Forget();
            confirmed.Fire();
        });
        CancelButton.SetAction(() => Close().Forget());
        CloseButton.SetAction(() => Close().Forget());
    }

    private async Task OpenAndSelect()
    {
        await Open();
        if (Screens.CurrentScreen == this) GameLoop.Current.Part<Interface>().Select(CancelButton);
    }

    private static string Write(TimeSpan time) => time == TimeSpan.FromDays(1) ? "lbl_timer_day".Localize() : time.Format();

    [Address("Screens/ClubExitConfirmPopup")]
    private static SceneObject Template()
    {
        Label header = new() { HasMarkup = false }, message = new() { HasMarkup = false }, time = new();
        Button close = new(), stay = new() { Role = Style.Primary }, leave = new() { Role = Style.Danger };
        var wait = ListRows.Fact(Place.Size(height: 88), Icon.Clock, "lbl_club_next_in", time);
        var popup = PopupFrame.Build(
            new("ClubExit")
            {
                new ClubExitConfirmPopup
                {
                    Options = { OpenAsPopup = true }, HeaderText = header, MessageText = message, Wait = wait, TimerText = time, ConfirmButton = leave,
                    CancelButton = stay, CloseButton = close,
                },
            },
            PopupFrame.Head(header, close), PopupFrame.Text(message), wait, PopupFrame.Answers(stay, leave));
        stay.Localize("lbl_stay_btn");
        return popup;
    }
}
