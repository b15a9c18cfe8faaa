using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What the game has to say of its own accord.</summary>
public enum TypeMsg
{
    WrongConnection = 0,
    WrongVerifyAuth = 1,
    NftWorkshopBuy = 2,
    NftWorkshopInstall = 3,
    RestorePurchaseSuccess = 4,
    RestorePurchaseFailed = 5,
    NeedReload = 6,
}

/// <param name="Title">Key; empty for none.</param>
/// <param name="Description">Key of a text, which may have places for arguments.</param>
/// <param name="DisabledCloseButton">Only the OK button closes the message.</param>
public readonly record struct DataMsg(TypeMsg TypeMessage, string Title, string Description, bool DisabledCloseButton = false);

/// <summary>A message that waits until it was read: <c>await MsgPopup.OpenMsg(TypeMsg.WrongConnection)</c>.</summary>
public sealed class MsgPopup : BaseScreen<MsgPopup>
{
    private TaskCompletionSource? _closed;

    [Authored] public required Label TitleLabel { get; set; }
    [Authored] public required Label MessageLabel { get; set; }
    [Authored] public required Button CloseButton { get; set; }
    [Authored] public required Button OkButton { get; set; }

    /// <summary>All around the message; it closes what may be closed without an answer.</summary>
    [Authored] public required Button BgButton { get; set; }
    [Authored] public List<DataMsg> TemplateMessages { get; } = [];

    /// <summary>Completes when the popup was closed, in whichever way.</summary>
    public static async Task OpenMsg(TypeMsg type, params object?[] substitutions)
    {
        var popup = Screen;
        var index = popup.TemplateMessages.FindIndex(message => message.TypeMessage == type);
        if (index < 0)
        {
            await Close();
            return;
        }
        var data = popup.TemplateMessages[index];
        popup.CloseButton.Object.SetActive(!data.DisabledCloseButton);
        popup.BgButton.IsInteractable = !data.DisabledCloseButton;
        popup.Show(data.Title, data.Description, substitutions);
        var closed = popup.AwaitClose();
        await Open();
        await closed;
    }

    /// <summary>Completes when it is shown.</summary>
    public static Task Open(string title, string message, params object?[] substitutions)
    {
        Screen.Show(title, message, substitutions);
        return Open();
    }

    /// <summary>Everybody who waits is released at the next closing.</summary>
    public Task AwaitClose() => (_closed ??= new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;

    public override Task<bool> CanHide() => Task.FromResult(CloseButton.Object.ActiveSelf);

    protected internal override void OnLeftStack()
    {
        _closed?.SetResult();
        _closed = null;
    }

    protected override void OnWake()
    {
        OkButton.SetAction(OnClose);
        CloseButton.SetAction(OnClose);
        BgButton.SetAction(OnClose);
    }

    private void Show(string title, string message, object?[] substitutions)
    {
        TitleLabel.Localize(title);
        TitleLabel.Object.Parent!.SetActive(title.Length > 0 || CloseButton.Object.ActiveSelf);
        MessageLabel.Localize(message, substitutions);
    }

    private void OnClose()
    {
        if (Screens.CurrentScreen == this) Close().Forget();
    }

    [Address("Screens/MsgPopup")]
    private static SceneObject Template()
    {
        Label title = new(), message = new();
        Button close = new(), ok = new() { Role = Style.Primary }, background = new() { Role = Style.Bare };
        var popup = PopupFrame.Build(
            new("Message")
            {
                new MsgPopup
                {
                    Options = { OpenAsPopup = true },
                    TitleLabel = title, MessageLabel = message, CloseButton = close, OkButton = ok, BgButton = background,
                    TemplateMessages =
                    {
                        new(TypeMsg.WrongConnection, "msg_connection_title", "msg_connection"),
                        new(TypeMsg.WrongVerifyAuth, "msg_verify_title", "msg_verify"),
                        new(TypeMsg.NftWorkshopBuy, "msg_workshop_buy_title", "msg_workshop_buy"),
                        new(TypeMsg.NftWorkshopInstall, "msg_workshop_install_title", "msg_workshop_install"),
                        new(TypeMsg.RestorePurchaseSuccess, "msg_restored_title", "msg_restored"),
                        new(TypeMsg.RestorePurchaseFailed, "msg_not_restored_title", "msg_not_restored"),
                        new(TypeMsg.NeedReload, "msg_reload_title", "msg_reload", DisabledCloseButton: true),
                    },
                },
            },
            PopupFrame.Head(title, close), PopupFrame.Text(message), PopupFrame.Answers(null, ok));
        popup.Find("veil")!.Add(new SceneObject("press") { Place.Fill(), background });
        ok.Localize("lbl_ok_btn");
        return popup;
    }
}
