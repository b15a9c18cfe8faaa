using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks before somebody leaves a club, or is sent away. Leaving the question means no.</summary>
public sealed class ClubExitConfirmPopup : BaseScreen<ClubExitConfirmPopup>
{
    private Action? _confirmCallback;
    private readonly Label _headerText = new() { HasMarkup = false };
    private readonly Label _messageText = new() { HasMarkup = false };
    private readonly Label _timerText = new();
    private readonly Button _cancelButton = new() { Role = Style.Primary };
    private readonly Button _closeButton = new();

    public SceneObject Wait { get; private set; } = null!;
    public Button ConfirmButton { get; } = new() { Role = Style.Danger };

    /// <param name="timeout">How long the player has to wait for the next club.</param>
    /// <param name="substitutions">Of both texts.</param>
    public static void Open(Action confirmCallback, string headerKey, string messageKey, string confirmKey, TimeSpan timeout = default, params object?[] substitutions)
    {
        var popup = Screen;
        popup._confirmCallback = confirmCallback;
        popup._headerText.Localize(headerKey, substitutions);
        popup._messageText.Localize(messageKey, substitutions);
        popup.ConfirmButton.Localize(confirmKey);
        popup.Wait.SetActive(timeout > TimeSpan.Zero);
        popup._timerText.Text = Write(timeout);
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
        _cancelButton.SetAction(() => Close().Forget());
        _closeButton.SetAction(() => Close().Forget());
    }

    private async Task OpenAndSelect()
    {
        await Open();
        if (Screens.CurrentScreen == this) Interface.Current.Select(_cancelButton);
    }

    private static string Write(TimeSpan time) => time == TimeSpan.FromDays(1) ? "lbl_timer_day".Localize() : time.Format();

    [Address("Screens/ClubExitConfirmPopup")]
    private static SceneObject Template() => new ClubExitConfirmPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Wait = ListRows.Fact(Place.Size(height: 88), Icon.Clock, "lbl_club_next_in", _timerText);
        var popup = PopupFrame.Build(
            new("ClubExit") { this },
            PopupFrame.Head(_headerText, _closeButton), PopupFrame.Text(_messageText), Wait, PopupFrame.Answers(_cancelButton, ConfirmButton));
        _cancelButton.Localize("lbl_stay_btn");
        return popup;
    }
}
