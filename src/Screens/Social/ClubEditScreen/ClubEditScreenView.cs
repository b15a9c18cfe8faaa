using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubEditScreenView : ScreenView<ClubEditScreenModel>
{
    private string _currentLogo = "";

    [Authored] public required Label ClubNameText { get; init; }
    [Authored] public required Label ClubTagText { get; init; }
    [Authored] public required ClubField Description { get; init; }
    [Authored] public required ClubEmblemView Emblem { get; init; }
    [Authored] public required ClubLogoSelectorView ClubLogoSelector { get; init; }
    [Authored] public required UiGroup Form { get; init; }
    [Authored] public required Button CloseButton { get; init; }
    [Authored] public required Button ConfirmButton { get; init; }
    [Authored] public required SceneObject Waiting { get; init; }

    public void Init(ClubEditScreenPresenter presenter)
    {
        Emblem.Change.SetAction(() => ClubLogoSelector.Open(_currentLogo, presenter.OnLogoSelected));
        ConfirmButton.SetAction(presenter.OnConfirmChanges);
        CloseButton.SetAction(presenter.OnClosePopup);
        Description.Field.Changed += presenter.OnChangeDescription;
    }

    public override void Repaint(ClubEditScreenModel model)
    {
        (ClubNameText.Text, ClubTagText.Text) = (model.ClubName, "#" + model.ClubTag);
        if (Description.Field.Text != model.ClubDescription) Description.Set(model.ClubDescription); // who writes keeps his place in the text
        Description.UpdateLengthCounter();
        Emblem.Emblem.SetIcon(_currentLogo = model.ClubLogo);
        Form.IsInteractable = !model.IsUpdateInProcess;
        ConfirmButton.Object.SetActive(!model.IsUpdateInProcess);
        Waiting.SetActive(model.IsUpdateInProcess);
    }
}
