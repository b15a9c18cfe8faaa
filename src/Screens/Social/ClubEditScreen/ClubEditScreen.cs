using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Remote;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lets the leader change the description and the emblem of their club.</summary>
public sealed class ClubEditScreen : ScreenPresenter<ClubEditScreen, ClubEditScreenModel, ClubEditScreenView, ClubEditScreenPresenter>
{
    /// <param name="onEdited">Gets the changed club; not called if nothing was saved.</param>
    public static async Task Open(ClubDetails clubDetails, Action<ClubDetails>? onEdited)
    {
        GetPresenter().Setup(clubDetails, onEdited);
        if (await Open() is { } screen && Screens.CurrentScreen == screen) screen.View!.Description.Field.Focus();
    }

    public override Task<bool> CanHide()
    {
        if (!View!.ClubLogoSelector.IsOpen) return Task.FromResult(!Presenter.Model.IsUpdateInProcess);
        View.ClubLogoSelector.OnCancelSelection();
        return Task.FromResult(false);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (View!.ClubLogoSelector.IsOpen) View.ClubLogoSelector.OnCancelSelection();
    }

    [Address("Screens/ClubEditScreen")]
    private static SceneObject Template() => new ClubEditScreen { Options = { OpenAsPopup = true } }.Build(new ClubEditScreenView());
}

public sealed class ClubEditScreenModel
{
    public string ClubLogo { get; set; } = "";
    public string ClubName { get; set; } = "";
    public string ClubTag { get; set; } = "";
    public string ClubDescription { get; set; } = "";

    /// <summary>Whether the changes are being saved; meanwhile nothing can be edited, and the popup cannot be closed.</summary>
    public bool IsUpdateInProcess { get; set; }
}

/// <summary>Holds the changes until they are saved. The name and the tag cannot be changed.</summary>
public sealed class ClubEditScreenPresenter : Presenter<ClubEditScreenModel>
{
    private string _selectedLogo = "", _clubDescription = "";
    private ClubDetails _club = new();
    private Action<ClubDetails>? _editClubCallback;
    private bool _isUpdateInProcess;

    public void Setup(ClubDetails clubDetails, Action<ClubDetails>? editClubCallback) =>
        (_club, _selectedLogo, _clubDescription, _editClubCallback, _isUpdateInProcess) =
        (clubDetails, clubDetails.Icon, clubDetails.Description, editClubCallback, false);

    public override Task UpdateModel()
    {
        (Model.ClubLogo, Model.ClubName, Model.ClubTag) = (_selectedLogo, _club.Name, _club.Tag);
        (Model.ClubDescription, Model.IsUpdateInProcess) = (_clubDescription, _isUpdateInProcess);
        return Task.CompletedTask;
    }

    public void OnLogoSelected(string logo)
    {
        _selectedLogo = logo;
        ClubEditScreen.Screen.RepaintNow();
    }

    public void OnChangeDescription(string description) => _clubDescription = description;
    public void OnConfirmChanges() => Update().Forget();
    public void OnClosePopup() => ClubEditScreen.Close().Forget();

    private async Task Update()
    {
        if (_isUpdateInProcess) return;
        SetInProcess(true);
        var update = await Services.Club.Update(_club.Name, _clubDescription, _selectedLogo).TryExecute();
        if (update.Result is { } edited)
        {
            _editClubCallback?.Invoke(edited);
            await ClubEditScreen.Close(); // nothing can be edited while it closes
            return;
        }
        SetInProcess(false);
        if (!update.Exception.IsReported()) InfoPopup.Open("lbl_clubs_edit_error");
    }

    private void SetInProcess(bool isInProcess)
    {
        _isUpdateInProcess = isInProcess;
        ClubEditScreen.Screen.RepaintNow();
    }
}

public sealed class ClubEditScreenView : ScreenView<ClubEditScreenModel, ClubEditScreenPresenter>
{
    private string _currentLogo = "";
    private readonly Label _clubNameText = new() { Role = Style.CardName, HasMarkup = false, Fit = TextFit.Shrink };
    private readonly Label _clubTagText = new() { Role = Style.CardName, HasMarkup = false };
    private readonly ClubEmblemView _emblem = new();
    private readonly UiGroup _form = new();
    private readonly Button _closeButton = new(), _confirmButton = new() { Role = Style.Primary };
    private readonly SceneObject _waiting = new("waiting", active: false) { Place.At(10, 8, 312, 88, Align.TopRight), new LoadingIndicator() };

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
        if (Description.Field.Text != model.ClubDescription) Description.Set(model.ClubDescription); // keeps the cursor while the player types
        Description.UpdateLengthCounter();
        _emblem.Emblem.SetIcon(_currentLogo = model.ClubLogo);
        _form.IsInteractable = !model.IsUpdateInProcess;
        _confirmButton.Object.SetActive(!model.IsUpdateInProcess);
        _waiting.SetActive(model.IsUpdateInProcess);
    }

    private static SceneObject Caption(float x, string key) =>
        new(key) { Place.At(x, 0, 184, 26), new Label { Role = Style.Note, Color = Style.SecondText }, new Localized(key) };
}
