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

    /// <summary>The club's places for workshops: how rare is what stands there. Null until they are known.</summary>
    public IReadOnlyList<ClubWorkshopPiece?>? Workshops { get; set; }

    /// <summary>When the player may join a club.</summary>
    public DateTime JoinsAt { get; set; }
    public TimeSpan JoinTimeOut => JoinsAt - Services.GetTime();
    public bool CanJoin => JoinTimeOut <= TimeSpan.Zero;
    public bool IsInClub { get; set; }
    public bool IsFull { get; set; }
    public bool IsJoining { get; set; }

    /// <summary>The club can be looked at from inside, or joined now.</summary>
    public bool IsOpen => IsInClub || (CanJoin && !IsFull);

    public IReadOnlyList<WorkshopUiSlotState> WorkshopStates =>
    [
        .. Enumerable.Range(0, ClubData.MaxWorkshopSlots)
            .Select(place => Workshops?.ElementAtOrDefault(place) is null ? WorkshopUiSlotState.EmptySlot : WorkshopUiSlotState.Installed),
    ];
}
