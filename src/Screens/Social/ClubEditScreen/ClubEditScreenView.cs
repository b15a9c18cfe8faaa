using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubEditScreenView : ScreenView<ClubEditScreenModel, ClubEditScreenPresenter>
{
    private string _currentLogo = "";
    private readonly Label _clubNameText = new() { Role = Style.CardName, HasMarkup = false, Fit = TextFit.Shrink };
    private readonly Label _clubTagText = new() { Role = Style.CardName, HasMarkup = false };
    private readonly ClubEmblemView _emblem = new();
    private readonly UiGroup _form = new();
    private readonly Button _closeButton = new(), _confirmButton = new() { Role = Style.Primary };
    private readonly SceneObject _waiting = new("waiting", active: false) { Place.At(10, 8, 312, 88, Align.TopRight), new Waiting() };

    public ClubField Description { get; } = new();
    public ClubLogoSelectorView ClubLogoSelector { get; } = new();

    protected override SceneObject Build()
    {
        Label title = new();
        var form = new SceneObject("form")
        {
            _form, new Column { Stretches = true, Spacing = 24 }, PopupFrame.Head(title, _closeButton.AddClick(Presenter.OnClosePopup)),
            new SceneObject("club")
            {
                Place.Size(height: 324), _emblem.Build(() => ClubLogoSelector.Open(_currentLogo, Presenter.OnLogoSelected)),
                Caption(300, "lbl_clubs_name"), new SceneObject("name") { Place.At(300, 34, 400, 64), _clubNameText },
                Caption(720, "lbl_clubs_tag"), new SceneObject("tag") { Place.At(720, 34, 184, 64), _clubTagText },
                Description.Build(Place.At(300, 124, 604, 200), "lbl_clubs_about", limit: 120, "lbl_clubs_about_hint", hasManyLines: true),
            },
            new SceneObject("keep")
            {
                Place.Size(height: 96), _waiting,
                new SceneObject("save") { Place.At(10, 8, 312, 88, Align.TopRight), _confirmButton.AddClick(Presenter.OnConfirmChanges), new Localized("lbl_save_btn") },
            },
        };
        var popup = PopupFrame.Build(
            new("ClubEdit") { this },
            1000, form, ClubLogoSelector.Build(form));
        form.Find("head/title")!.Get<Localized>()!.Set("lbl_clubs_edit");
        return popup;
    }

    protected override void OnWake()
    {
        Description.Field.Changed += Presenter.OnChangeDescription;
    }

    public override void Repaint(ClubEditScreenModel model)
    {
        (_clubNameText.Text, _clubTagText.Text) = (model.ClubName, "#" + model.ClubTag);
        if (Description.Field.Text != model.ClubDescription) Description.Set(model.ClubDescription); // who writes keeps his place in the text
        Description.UpdateLengthCounter();
        _emblem.Emblem.SetIcon(_currentLogo = model.ClubLogo);
        _form.IsInteractable = !model.IsUpdateInProcess;
        _confirmButton.Object.SetActive(!model.IsUpdateInProcess);
        _waiting.SetActive(model.IsUpdateInProcess);
    }

    private static SceneObject Caption(float x, string key) =>
        new(key) { Place.At(x, 0, 184, 26), new Label { Role = Style.Note, Color = Style.SecondText }, new Localized(key) };
}
