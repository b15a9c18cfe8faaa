using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Predefined messages of the game.</summary>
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

/// <param name="Title">Localization key; empty for none.</param>
/// <param name="Description">Localization key of the text, which may contain placeholders.</param>
/// <param name="DisabledCloseButton">Whether only the OK button closes the message.</param>
public readonly record struct DataMsg(TypeMsg TypeMessage, string Title, string Description, bool DisabledCloseButton = false);

/// <summary>A message that stays until the player closes it: <c>await MsgPopup.OpenMsg(TypeMsg.WrongConnection)</c>.</summary>
public sealed class MsgPopup : BaseScreen<MsgPopup>
{
    private TaskCompletionSource? _closed;
    private readonly Label _titleLabel = new();
    private readonly Button _closeButton = new();

    /// <summary>Covers the area around the message. Closes it unless it needs an answer.</summary>
    private readonly Button _bgButton = new() { Role = Style.Bare };

    public Label MessageLabel { get; } = new();
    public Button OkButton { get; } = new() { Role = Style.Primary };
    public List<DataMsg> TemplateMessages { get; private set; } = null!;

    /// <summary>Shows a predefined message. Completes when it was closed.</summary>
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
        popup._closeButton.Object.SetActive(!data.DisabledCloseButton);
        popup._bgButton.IsInteractable = !data.DisabledCloseButton;
        popup.Show(data.Title, data.Description, substitutions);
        var closed = popup.AwaitClose();
        await Open();
        await closed;
    }

    /// <summary>Shows a message. Completes when it is visible.</summary>
    public static Task Open(string title, string message, params object?[] substitutions)
    {
        Screen.Show(title, message, substitutions);
        return Open();
    }

    /// <summary>Completes when the message is closed.</summary>
    public Task AwaitClose() => (_closed ??= new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;

    public override Task<bool> CanHide() => Task.FromResult(_closeButton.Object.ActiveSelf);

    protected internal override void OnLeftStack()
    {
        _closed?.SetResult();
        _closed = null;
    }

    protected override void OnWake()
    {
        OkButton.SetAction(OnClose);
        _closeButton.SetAction(OnClose);
        _bgButton.SetAction(OnClose);
    }

    private void Show(string title, string message, object?[] substitutions)
    {
        _titleLabel.Localize(title);
        _titleLabel.Object.Parent!.SetActive(title.Length > 0 || _closeButton.Object.ActiveSelf);
        MessageLabel.Localize(message, substitutions);
    }

    private void OnClose()
    {
        if (Screens.CurrentScreen == this) Close().Forget();
    }

    [Address("Screens/MsgPopup")]
    private static SceneObject Template() => new MsgPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        TemplateMessages = [
                new(TypeMsg.WrongConnection, "msg_connection_title", "msg_connection"),
                new(TypeMsg.WrongVerifyAuth, "msg_verify_title", "msg_verify"),
                new(TypeMsg.NftWorkshopBuy, "msg_workshop_buy_title", "msg_workshop_buy"),
                new(TypeMsg.NftWorkshopInstall, "msg_workshop_install_title", "msg_workshop_install"),
                new(TypeMsg.RestorePurchaseSuccess, "msg_restored_title", "msg_restored"),
                new(TypeMsg.RestorePurchaseFailed, "msg_not_restored_title", "msg_not_restored"),
                new(TypeMsg.NeedReload, "msg_reload_title", "msg_reload", DisabledCloseButton: true),
            ];
        var popup = PopupFrame.Build(
            new("Message") { this },
            PopupFrame.Head(_titleLabel, _closeButton), PopupFrame.Text(MessageLabel), PopupFrame.Answers(null, OkButton));
        popup.Find("veil")!.Add(new SceneObject("press") { Place.Fill(), _bgButton });
        OkButton.Localize("lbl_ok_btn");
        return popup;
    }
}
