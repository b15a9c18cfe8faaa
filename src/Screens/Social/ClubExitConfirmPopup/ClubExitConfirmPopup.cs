using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks for confirmation before the player leaves a club or removes a member. Closing the popup means no.</summary>
public sealed class ClubExitConfirmPopup : ScreenPresenter<ClubExitConfirmPopup, ClubExitConfirmPopupModel, ClubExitConfirmPopupView, ClubExitConfirmPopupPresenter>
{
    /// <param name="timeout">How long the player then has to wait before joining another club.</param>
    /// <param name="cancelKey">Localization key of the button that cancels.</param>
    /// <param name="substitutions">Arguments for both texts.</param>
    public static void Open(Action confirmCallback, string headerKey, string messageKey, string confirmKey, TimeSpan timeout = default, string cancelKey = "lbl_stay_btn", params object?[] substitutions)
    {
        GetPresenter().SetData(confirmCallback, headerKey, messageKey, confirmKey, timeout, cancelKey, substitutions);
        Open().Forget();
    }

    protected override void OnLeftStack() => Presenter.Forget();

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.CancelButton);
    }

    [Address("Screens/ClubExitConfirmPopup")]
    private static SceneObject Template() => new ClubExitConfirmPopup { Options = { OpenAsPopup = true } }.Build(new ClubExitConfirmPopupView());
}

public sealed class ClubExitConfirmPopupModel
{
    public string HeaderKey { get; set; } = "";
    public string MessageKey { get; set; } = "";
    public string ConfirmKey { get; set; } = "";
    public string CancelKey { get; set; } = "";
    public TimeSpan JoinTimeout { get; set; }
    public object?[] Substitutions { get; set; } = [];
}

public sealed class ClubExitConfirmPopupPresenter : Presenter<ClubExitConfirmPopupModel>
{
    private Action? _confirmCallback;

    public void SetData(Action confirmCallback, string headerKey, string messageKey, string confirmKey, TimeSpan timeout, string cancelKey, object?[] substitutions)
    {
        _confirmCallback = confirmCallback;
        (Model.HeaderKey, Model.MessageKey, Model.ConfirmKey, Model.CancelKey) = (headerKey, messageKey, confirmKey, cancelKey);
        (Model.JoinTimeout, Model.Substitutions) = (timeout, substitutions);
    }

    public override Task UpdateModel() => Task.CompletedTask;

    public void Forget() => _confirmCallback = null;

    public void OnConfirmButton()
    {
        var confirmed = _confirmCallback;
        ClubExitConfirmPopup.Close().Forget();
        confirmed.Fire();
    }

    public void OnCancelButton() => ClubExitConfirmPopup.Close().Forget();
}

public sealed class ClubExitConfirmPopupView : ScreenView<ClubExitConfirmPopupModel, ClubExitConfirmPopupPresenter>
{
    private readonly Label _headerText = new() { HasMarkup = false };
    private readonly Label _messageText = new() { HasMarkup = false };
    private readonly Label _timerText = new();
    private SceneObject _wait = null!;

    public Button ConfirmButton { get; } = new() { Role = Style.Danger, RestsAtFirst = true };
    public Button CancelButton { get; } = new() { Role = Style.Primary };

    protected override SceneObject Build()
    {
        _wait = ListRows.Fact(Place.Size(height: 88), Icon.Clock, "lbl_club_next_in", _timerText);
        return PopupFrame.Build(
            new("ClubExit") { this },
            PopupFrame.Head(_headerText, new Button().AddClick(Presenter.OnCancelButton)), PopupFrame.Text(_messageText), _wait,
            PopupFrame.Answers(CancelButton.AddClick(Presenter.OnCancelButton), ConfirmButton.AddClick(Presenter.OnConfirmButton)));
    }

    public override void Repaint(ClubExitConfirmPopupModel model)
    {
        _headerText.Localize(model.HeaderKey, model.Substitutions);
        _messageText.Localize(model.MessageKey, model.Substitutions);
        ConfirmButton.Localize(model.ConfirmKey);
        CancelButton.Localize(model.CancelKey);
        _wait.SetActive(model.JoinTimeout > TimeSpan.Zero);
        _timerText.Text = model.JoinTimeout == TimeSpan.FromDays(1) ? "lbl_timer_day".Localize() : model.JoinTimeout.Format();
    }
}
