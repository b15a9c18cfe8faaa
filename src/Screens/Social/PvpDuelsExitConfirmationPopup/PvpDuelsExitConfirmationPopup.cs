using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Says what it costs to leave a duel for stakes. Leaving the question means to stay.</summary>
public sealed class PvpDuelsExitConfirmationPopup : BaseScreen<PvpDuelsExitConfirmationPopup>
{
    private Action? _confirmCallback;

    [Authored] public required Label Message { get; init; }
    [Authored] public required UIPrice ResourceItemView { get; init; }
    [Authored] public required Button ConfirmButton { get; init; }
    [Authored] public required Button CancelButton { get; init; }
    [Authored] public required Button CloseButton { get; init; }

    /// <param name="item">What the player loses.</param>
    public static async Task Open(ItemAmount item, string rivalName, Action confirmCallback)
    {
        Screen._confirmCallback = confirmCallback;
        Screen.Message.Localize("lbl_duel_exit_desc", rivalName);
        Screen.ResourceItemView.DisplayAmount(item.Item, decimal.Truncate(item.Amount));
        await Open();
        if (Screens.CurrentScreen == Screen) GameLoop.Current.Part<Interface>().Select(Screen.CancelButton);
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

    [Address("Screens/PvpDuelsExitConfirmationPopup")]
    private static SceneObject Template()
    {
        Label header = new(), message = new() { HasMarkup = false };
        UIPrice loss = new();
        Button close = new(), stay = new() { Role = Style.Primary }, leave = new() { Role = Style.Danger };
        var popup = PopupFrame.Build(
            new("DuelExit")
            {
                new PvpDuelsExitConfirmationPopup
                {
                    Options = { OpenAsPopup = true }, Message = message, ResourceItemView = loss, ConfirmButton = leave, CancelButton = stay,
                    CloseButton = close,
                },
            },
            PopupFrame.Head(header, close), PopupFrame.Text(message),
            new SceneObject("loss")
            {
                Place.Size(height: 88), new Panel { Role = SocialPieces.FactBox },
                new SceneObject("text") { Place.Fill(28, 0, 300), new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_duel_exit_loss") },
                loss.Build(Place.At(28, 0, 280, 60, Align.MiddleRight), Style.Figure, Align.MiddleRight),
            },
            PopupFrame.Answers(stay, leave));
        popup.Find("box/head/title")!.Get<Localized>()!.Set("lbl_duel_exit");
        stay.Localize("lbl_stay_btn");
        leave.Localize("lbl_exit_btn");
        return popup;
    }
}
