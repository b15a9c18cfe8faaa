using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>One club in detail; who has none can join it here.</summary>
public sealed class ClubInfoPopup : ScreenPresenter<ClubInfoPopup, ClubInfoPopupModel, ClubInfoPopupView, ClubInfoPopupPresenter>
{
    /// <param name="joinClub">Joins exactly this club; none for the player's own.</param>
    public static async Task Show(ClubDetails clubDetails, Func<Task>? joinClub)
    {
        GetPresenter().Setup(clubDetails, joinClub);
        await Open();
        if (Screens.CurrentScreen == Screen) Interface.Current.Select(Screen.View!.MainButton);
    }

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    [Address("Screens/ClubInfoPopup")]
    private static SceneObject Template() => new ClubInfoPopup { Options = { OpenAsPopup = true } }.Build(new ClubInfoPopupView());
}
