using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks for confirmation before the player leaves a duel for stakes, and says what it costs. Closing the popup means to stay.</summary>
public sealed class PvpDuelsExitConfirmationPopup
    : ScreenPresenter<PvpDuelsExitConfirmationPopup, PvpDuelsExitConfirmationPopupModel, PvpDuelsExitConfirmationPopupView, PvpDuelsExitConfirmationPopupPresenter>
{
    /// <param name="getLoss">Returns what leaving costs now: the rival may raise while the popup is open. Null once the duel is over.</param>
    public static Task Open(Func<IReadOnlyList<ItemAmount>?> getLoss, string rivalName, Action confirmCallback)
    {
        GetPresenter().SetData(getLoss, rivalName, confirmCallback);
        return Open();
    }

    protected override void OnLeftStack() => Presenter.Forget();

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.CancelButton);
    }

    [Address("Screens/PvpDuelsExitConfirmationPopup")]
    private static SceneObject Template() =>
        new PvpDuelsExitConfirmationPopup { Options = { OpenAsPopup = true } }.Build(new PvpDuelsExitConfirmationPopupView());
}

public sealed class PvpDuelsExitConfirmationPopupModel
{
    public IReadOnlyList<ItemAmount> Loss { get; set; } = [];
    public string RivalName { get; set; } = "";
}

public sealed class PvpDuelsExitConfirmationPopupPresenter : Presenter<PvpDuelsExitConfirmationPopupModel>
{
    private Func<IReadOnlyList<ItemAmount>?>? _getLoss;
    private Action? _confirmCallback;

    public void SetData(Func<IReadOnlyList<ItemAmount>?> getLoss, string rivalName, Action confirmCallback) =>
        (_getLoss, Model.RivalName, _confirmCallback) = (getLoss, rivalName, confirmCallback);

    public override Task UpdateModel()
    {
        Model.Loss = _getLoss?.Invoke() ?? Model.Loss;
        return Task.CompletedTask;
    }

    public void Forget() => (_getLoss, _confirmCallback) = (null, null);

    public void OnConfirm()
    {
        var confirmed = _confirmCallback;
        PvpDuelsExitConfirmationPopup.Close().Forget();
        confirmed.Fire();
    }

    public void OnCancel() => PvpDuelsExitConfirmationPopup.Close().Forget();
}

public sealed class PvpDuelsExitConfirmationPopupView : ScreenView<PvpDuelsExitConfirmationPopupModel, PvpDuelsExitConfirmationPopupPresenter>
{
    private readonly Label _message = new() { HasMarkup = false };
    private readonly RewardLine _resourceItemView = new();

    public Button ConfirmButton { get; } = new() { Role = Style.Danger };
    public Button CancelButton { get; } = new() { Role = Style.Primary };

    protected override SceneObject Build()
    {
        var popup = PopupFrame.Build(
            new("DuelExit") { this },
            PopupFrame.Head("lbl_duel_exit", Presenter.OnCancel), PopupFrame.Text(_message),
            new SceneObject("loss")
            {
                Place.Size(height: 88), new Panel { Role = SocialPieces.FactBox },
                new SceneObject("text") { Place.Fill(28, 0, 300), new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_duel_exit_loss") },
                _resourceItemView.Build(Place.At(28, 0, 280, 60, Align.MiddleRight), Style.Figure, align: Align.MiddleRight),
            },
            PopupFrame.Answers(CancelButton.AddClick(Presenter.OnCancel), ConfirmButton.AddClick(Presenter.OnConfirm)));
        CancelButton.Localize("lbl_stay_btn");
        ConfirmButton.Localize("lbl_exit_btn");
        return popup;
    }

    public override void Repaint(PvpDuelsExitConfirmationPopupModel model)
    {
        _message.Localize("lbl_duel_exit_desc", model.RivalName);
        _resourceItemView.Show(model.Loss.Select(static loss => new ItemAmount(loss.Item, decimal.Truncate(loss.Amount))));
    }
}
