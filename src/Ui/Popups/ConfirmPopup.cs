using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Asks a question: <c>ConfirmPopup.Open("lbl_quit_game", "lbl_quit_btn", Quit)</c>. Exactly one callback is called for each
/// question: closing the popup in any other way counts as cancel, unless there is a callback for that.
/// </summary>
public sealed class ConfirmPopup : ScreenPresenter<ConfirmPopup, ConfirmPopupModel, ConfirmPopupView, ConfirmPopupPresenter>
{
    /// <param name="messageTextKey">Localization key of the question. The title, if there is one, has the same key with the suffix "_title".</param>
    /// <param name="confirmButtonKey">Localization key; empty for a popup without a confirm button.</param>
    /// <param name="isCancelAvailable">If false, only the confirm button closes the popup; without that button nothing does.</param>
    /// <param name="isCostly">Whether the action cannot be undone: cancel is then preselected, so that a quick press does no harm.</param>
    /// <param name="cancelButtonKey">Localization key, for a cancel button with an action of its own.</param>
    /// <param name="leaveCallback">Called when the popup is closed without an answer; null uses the cancel callback.</param>
    public static void Open(
        string messageTextKey, string confirmButtonKey, Action? confirmCallback = null, Action? cancelCallback = null, bool isCancelAvailable = true,
        bool isCostly = false, string? cancelButtonKey = null, Action? leaveCallback = null)
    {
        GetPresenter().SetData(messageTextKey, confirmButtonKey, confirmCallback, cancelCallback, isCancelAvailable, isCostly, cancelButtonKey, leaveCallback);
        Screen.StartRepaintAsync(); // it may be there already, below another popup
        Open().Forget();
    }

    public override Task<bool> CanHide() => Task.FromResult(Presenter.IsCancelAvailable);

    protected internal override void OnLeftStack() => Presenter.Leave();

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.MainButton);
    }

    [Address("Screens/ConfirmPopup")]
    private static SceneObject Template() => new ConfirmPopup { Options = { OpenAsPopup = true } }.Build(new ConfirmPopupView());
}

public sealed class ConfirmPopupModel
{
    public string MessageTextKey { get; set; } = "";
    public string ConfirmButtonTextKey { get; set; } = "";
    public string CancelButtonTextKey { get; set; } = "";
    public bool IsCancelAvailable { get; set; }
    public bool IsConfirmButtonAvailable { get; set; }
    public bool IsCostly { get; set; }
}

public sealed class ConfirmPopupPresenter : Presenter<ConfirmPopupModel>
{
    private string _messageTextKey = "", _confirmButtonTextKey = "", _cancelButtonTextKey = "";
    private Action? _confirmCallback, _cancelCallback, _leaveCallback;

    private bool _isCostly;

    public bool IsCancelAvailable { get; private set; }

    public void SetData(
        string messageTextKey, string confirmButtonKey, Action? confirmCallback, Action? cancelCallback, bool isCancelAvailable, bool isCostly = false,
        string? cancelButtonKey = null, Action? leaveCallback = null)
    {
        Leave(); // a pending question is replaced by this one
        (_messageTextKey, _confirmButtonTextKey, IsCancelAvailable) = (messageTextKey, confirmButtonKey, isCancelAvailable);
        _cancelButtonTextKey = cancelButtonKey ?? (isCostly ? "lbl_stay_btn" : "lbl_cancel_btn");
        (_confirmCallback, _cancelCallback, _leaveCallback, _isCostly) = (confirmCallback, cancelCallback, leaveCallback ?? cancelCallback, isCostly);
    }

    public override Task UpdateModel()
    {
        (Model.MessageTextKey, Model.ConfirmButtonTextKey, Model.CancelButtonTextKey) = (_messageTextKey, _confirmButtonTextKey, _cancelButtonTextKey);
        (Model.IsCancelAvailable, Model.IsConfirmButtonAvailable) = (IsCancelAvailable, _confirmButtonTextKey.Length > 0);
        Model.IsCostly = _isCostly;
        return Task.CompletedTask;
    }

    public void OnConfirm() => Close(_confirmCallback);
    public void OnCancel() => Close(_cancelCallback);
    public void Leave() => Answer(_leaveCallback);

    private void Close(Action? callback)
    {
        ConfirmPopup.Close().Forget();
        Answer(callback);
    }

    /// <summary>Calls an answer's callback, at most once per question.</summary>
    private void Answer(Action? callback)
    {
        _confirmCallback = _cancelCallback = _leaveCallback = null;
        callback.Fire();
    }
}

public sealed class ConfirmPopupView : ScreenView<ConfirmPopupModel, ConfirmPopupPresenter>
{
    /// <summary>Only visible for questions with a title.</summary>
    private SceneObject _head = null!;
    public Label Title { get; } = new();
    public Label MessageText { get; } = new();
    public Button ConfirmButton { get; } = new() { Role = Style.Primary, RestsAtFirst = true };
    public Button CancelButton { get; } = new();

    /// <summary>The highlighted button, which is preselected.</summary>
    public Button MainButton => ConfirmButton.Object.ActiveSelf && CancelButton.Role != Style.Primary ? ConfirmButton : CancelButton;

    protected override SceneObject Build()
    {
        _head = PopupFrame.Head(Title);
        return PopupFrame.Build(
            new("Confirm") { this },
            _head,
            PopupFrame.Text(MessageText),
            PopupFrame.Answers(CancelButton.AddClick(Presenter.OnCancel), ConfirmButton.AddClick(Presenter.OnConfirm)));
    }

    public override void Repaint(ConfirmPopupModel model)
    {
        var titleKey = model.MessageTextKey + "_title";
        _head.SetActive(Locales.Has(titleKey));
        Title.Localize(_head.ActiveSelf ? titleKey : "");
        MessageText.OwnColor = _head.ActiveSelf ? Style.SecondText : Style.Text;
        MessageText.Localize(model.MessageTextKey);
        ConfirmButton.Localize(model.ConfirmButtonTextKey);
        (CancelButton.Role, ConfirmButton.Role) = model.IsCostly ? (Style.Primary, Style.Danger) : (Style.Secondary, Style.Primary);
        CancelButton.Localize(model.CancelButtonTextKey);
        CancelButton.Object.SetActive(model.IsCancelAvailable);
        ConfirmButton.Object.SetActive(model.IsConfirmButtonAvailable);
        CancelButton.Object.Parent!.SetActive(model.IsCancelAvailable || model.IsConfirmButtonAvailable);
    }
}
