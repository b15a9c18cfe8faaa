using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Logger;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lets the leader change what his club says of itself, and its emblem.</summary>
public sealed class ClubEditScreen : BaseScreen<ClubEditScreen>
{
    private string _selectedLogo = "";
    private ClubDetails _club = new();
    private Action<ClubDetails>? _onEdited;
    private bool _isUpdateInProcess;

    [Authored] public required Label ClubNameText { get; init; }
    [Authored] public required Label ClubTagText { get; init; }
    [Authored] public required ClubField Description { get; init; }
    [Authored] public required ClubEmblemView Emblem { get; init; }
    [Authored] public required ClubLogoSelectorView ClubLogoSelector { get; init; }
    [Authored] public required UiGroup Form { get; init; }
    [Authored] public required Button CloseButton { get; init; }
    [Authored] public required Button ConfirmButton { get; init; }
    [Authored] public required SceneObject Waiting { get; init; }

    /// <param name="onEdited">Gets the club as it is then; not called when it stays as it was.</param>
    public static async Task Open(ClubDetails clubDetails, Action<ClubDetails>? onEdited)
    {
        Screen.Setup(clubDetails, onEdited);
        if (await Open() is { } screen && Screens.CurrentScreen == screen) screen.Description.Field.Use();
    }

    public override Task<bool> CanHide()
    {
        if (!ClubLogoSelector.IsOpen) return Task.FromResult(!_isUpdateInProcess);
        ClubLogoSelector.Close();
        return Task.FromResult(false);
    }

    protected override void OnWake()
    {
        Emblem.Change.SetAction(() => ClubLogoSelector.Open(_selectedLogo, OnLogoSelected));
        ConfirmButton.SetAction(() => OnConfirmChanges().Forget());
        CloseButton.SetAction(() => Close().Forget());
    }

    protected override void OnDisable()
    {
        if (ClubLogoSelector.IsOpen) ClubLogoSelector.Close();
    }

    private void Setup(ClubDetails club, Action<ClubDetails>? onEdited)
    {
        (_club, _onEdited) = (club, onEdited);
        (ClubNameText.Text, ClubTagText.Text) = (club.Name, "#" + club.Tag);
        Description.Set(club.Description);
        OnLogoSelected(club.Icon);
        SetBusy(false);
    }

    private void OnLogoSelected(string logo)
    {
        _selectedLogo = logo;
        Emblem.Emblem.SetIcon(logo);
    }

    private void SetBusy(bool isBusy)
    {
        _isUpdateInProcess = isBusy;
        Form.IsInteractable = !isBusy;
        ConfirmButton.Object.SetActive(!isBusy);
        Waiting.SetActive(isBusy);
    }

    private async Task OnConfirmChanges()
    {
        if (_isUpdateInProcess) return;
        SetBusy(true);
        ClubDetails? edited = null;
        try
        {
            edited = await Services.Club.Update(_club.Name, Description.Field.Text, _selectedLogo);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        finally
        {
            SetBusy(false);
        }
        if (edited is null)
        {
            InfoPopup.Open("lbl_clubs_edit_error");
            return;
        }
        _onEdited?.Invoke(edited);
        await Close();
    }
}
