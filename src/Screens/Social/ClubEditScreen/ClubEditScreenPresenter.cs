using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Logger;
using Vantra;

namespace QVX.UI;

/// <summary>Keeps what was changed until it is sent: name and tag stay as they are.</summary>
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
        ClubDetails? edited = null;
        try
        {
            edited = await Services.Club.Update(_club.Name, _clubDescription, _selectedLogo);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        finally
        {
            SetInProcess(false);
        }
        if (edited is null)
        {
            InfoPopup.Open("lbl_clubs_edit_error");
            return;
        }
        _editClubCallback?.Invoke(edited);
        await ClubEditScreen.Close();
    }

    private void SetInProcess(bool isInProcess)
    {
        _isUpdateInProcess = isInProcess;
        ClubEditScreen.Screen.RepaintNow();
    }
}
