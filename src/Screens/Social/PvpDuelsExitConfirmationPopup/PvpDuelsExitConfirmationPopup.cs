using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Says what it costs to leave a duel for stakes. Leaving the question means to stay.</summary>
public sealed class PvpDuelsExitConfirmationPopup : BaseScreen<PvpDuelsExitConfirmationPopup>
{
    private Action? _confirmCallback;
    private readonly Label _message = new() { HasMarkup = false };
    private readonly UIPrice _resourceItemView = new();
    private readonly Button _cancelButton = new() { Role = Style.Primary };
    private readonly Button _closeButton = new();

    public Button ConfirmButton { get; } = new() { Role = Style.Danger };

    /// <param name="item">What the player loses.</param>
    public static async Task Open(ItemAmount item, string rivalName, Action confirmCallback)
    {
        Screen._confirmCallback = confirmCallback;
        Screen._message.Localize("lbl_duel_exit_desc", rivalName);
        Screen._resourceItemView.DisplayAmount(item.Item, decimal.Truncate(item.Amount));
        await Open();
        if (Screens.CurrentScreen == Screen) Interface.Current.Select(Screen._cancelButton);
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

    [Address("Screens/PvpDuelsExitConfirmationPopup")]
    private static SceneObject Template() => new PvpDuelsExitConfirmationPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Label header = new();
        var popup = PopupFrame.Build(
            new("DuelExit") { this },
            PopupFrame.Head(header, _closeButton), PopupFrame.Text(_message),
            new SceneObject("loss")
            {
                Place.Size(height: 88), new Panel { Role = SocialPieces.FactBox },
                new SceneObject("text") { Place.Fill(28, 0, 300), new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_duel_exit_loss") },
                _resourceItemView.Build(Place.At(28, 0, 280, 60, Align.MiddleRight), Style.Figure, Align.MiddleRight),
            },
            PopupFrame.Answers(_cancelButton, ConfirmButton));
        popup.Find("box/head/title")!.Get<Localized>()!.Set("lbl_duel_exit");
        _cancelButton.Localize("lbl_stay_btn");
        ConfirmButton.Localize("lbl_exit_btn");
        return popup;
    }
}
