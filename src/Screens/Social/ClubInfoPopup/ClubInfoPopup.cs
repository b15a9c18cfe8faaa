using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the details of a club. Players without a club can join it here.</summary>
public sealed class ClubInfoPopup : ScreenPresenter<ClubInfoPopup, ClubInfoPopupModel, ClubInfoPopupView, ClubInfoPopupPresenter>
{
    /// <param name="joinClub">Joins this club; null for the player's own.</param>
    public static async Task Show(ClubDetails clubDetails, Func<Task>? joinClub)
    {
        GetPresenter().Setup(clubDetails, joinClub);
        await Open();
        if (Screens.CurrentScreen == Screen) UserInterface.Current.Select(Screen.View!.MainButton);
    }

    /// <summary>Refuses while the player is joining the club, which then opens and closes all other screens.</summary>
    public override Task<bool> CanHide() => Task.FromResult(!Presenter.IsJoining);

    [Address("Screens/ClubInfoPopup")]
    private static SceneObject Template() => new ClubInfoPopup { Options = { OpenAsPopup = true } }.Build(new ClubInfoPopupView());
}

public enum WorkshopUiSlotState
{
    None = 0,
    EmptySlot = 1,
    Installed = 2,
}

public sealed class ClubInfoPopupModel
{
    public ClubDetails? ClubDetails { get; set; }
    public string OwnerName { get; set; } = "";

    /// <summary>The workshop in each of the club's places, null for an empty one. The list is null until it is loaded.</summary>
    public IReadOnlyList<CollectibleWorkshop?>? Workshops { get; set; }

    /// <summary>When the player may join a club.</summary>
    public DateTime CanJoinAt { get; set; }
    public TimeSpan JoinTimeOut => CanJoinAt - Services.GetTime();
    public bool CanJoin => JoinTimeOut <= TimeSpan.Zero;
    public bool IsInClub { get; set; }
    public bool IsFull { get; set; }
    public bool IsJoining { get; set; }

    /// <summary>Whether all details are shown: the player is in a club, or can join this one now.</summary>
    public bool IsOpen => IsInClub || (CanJoin && !IsFull);

    public IReadOnlyList<WorkshopUiSlotState> WorkshopStates =>
    [
        .. Enumerable.Range(0, ClubData.MaxWorkshopSlots)
            .Select(place => Workshops?.ElementAtOrDefault(place) is null ? WorkshopUiSlotState.EmptySlot : WorkshopUiSlotState.Installed),
    ];
}
