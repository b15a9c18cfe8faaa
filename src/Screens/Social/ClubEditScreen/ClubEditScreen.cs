using QVX.Cloud.Shared.Data.Club;
using Vantra;

namespace QVX.UI;

/// <summary>Lets the leader change what his club says of itself, and its emblem.</summary>
public sealed class ClubEditScreen : ScreenPresenter<ClubEditScreen, ClubEditScreenModel, ClubEditScreenView, ClubEditScreenPresenter>
{
    /// <param name="onEdited">Gets the club as it is then; not called when it stays as it was.</param>
    public static async Task Open(ClubDetails clubDetails, Action<ClubDetails>? onEdited)
    {
        GetPresenter().Setup(clubDetails, onEdited);
        if (await Open() is { } screen && Screens.CurrentScreen == screen) screen.View!.Description.Field.Use();
    }

    public override Task<bool> CanHide()
    {
        if (!View!.ClubLogoSelector.IsOpen) return Task.FromResult(!Presenter.Model.IsUpdateInProcess);
        View.ClubLogoSelector.OnCancelSelection();
        return Task.FromResult(false);
    }

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnDisable()
    {
        base.OnDisable();
        if (View!.ClubLogoSelector.IsOpen) View.ClubLogoSelector.OnCancelSelection();
    }

    [Address("Screens/ClubEditScreen")]
    private static SceneObject Template() => new ClubEditScreen { Options = { OpenAsPopup = true } }.Build(new ClubEditScreenView());
}
