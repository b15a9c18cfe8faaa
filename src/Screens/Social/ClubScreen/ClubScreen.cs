using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The screen of the player's club: its chat, its members and its workshops.</summary>
public sealed class ClubScreen : ScreenPresenter<ClubScreen, ClubScreenModel, ClubScreenView, ClubScreenPresenter>
{
    private bool _isSendingHome;

    /// <summary>Opens the player's club, or the list of clubs for a player without one.</summary>
    public static async Task OpenClub()
    {
        if (!ClubData.IsUnlocked)
        {
            Unlocks.Explain(Services.User.GameContext?.GameBalance.ClubSettings?.UnlockRequired, InfoPopup.Open);
            return;
        }
        Unlocks.MarkSeen(Unlocks.Clubs);
        if (!Services.Club.IsKnown)
        {
            var page = Screens.CurrentScreen;
            await Services.Club.AwaitMembership().TryExecute();
            if (Screens.CurrentScreen != page) return; // the player has gone on
        }
        if (!Services.Club.Exist)
        {
            await ClubJoinCreateScreen.Open();
            return;
        }
        if (Screens.IsInStack<ClubJoinCreateScreen>()) ClubJoinCreateScreen.Close().Forget();
        await Open();
    }

    /// <summary>Opens the club with the tab of its workshops.</summary>
    public static Task OpenWorkshops()
    {
        GetPresenter().OnTabSelected(ClubScreenTab.Workshop);
        return OpenClub();
    }

    /// <summary>Refuses while the player is leaving the club: its garage would stay open without it.</summary>
    public override Task<bool> CanHide() => Task.FromResult(!Presenter.IsLeaving);

    protected override void LoadData() => Presenter.LoadTab();

    protected override void OnEnable()
    {
        base.OnEnable();
        StopListening();
        if (Services.Club is { IsKnown: true, Exist: false })
        {
            SendHome().Forget(); // the membership ended while this screen was opening, or another one was open
            return;
        }
        Services.Club.OnKickedFromClub += OnPlayerKicked;
        UserInterface.Current.Select(View!.TabOf(Presenter.CurrentTab));
    }

    /// <summary>Stops listening only now, not when the screen is covered: the club's garage above it has to close with the club, too.</summary>
    protected override void OnLeftStack() => StopListening();

    private void StopListening() => Services.Club.OnKickedFromClub -= OnPlayerKicked;

    private void OnPlayerKicked() => LeaveClubScreens().Forget();

    /// <summary>Leaves the screens of the club. On other screens, as in the shop, the player is told when they come back.</summary>
    private async Task LeaveClubScreens()
    {
        await Wait.Until(() => Screens.IsInputEnabled && !Preloader.Exist() && (IsInClub() || !Screens.Stack.Contains(this))); // the club's garage may be opening
        if (Screens.Stack.Contains(this) && !Services.Club.Exist) await SendHome();
    }

    /// <summary>Whether this screen or one of the club's garage is shown, maybe below a popup.</summary>
    private bool IsInClub() => Screens.Stack.LastOrDefault(static screen => !screen.Options.OpenAsPopup) is { } page
        && (page == this || page.Options.AdditiveScene == SceneLoader.ClubWorkshopSceneName);

    private async Task SendHome()
    {
        if (_isSendingHome) return;
        _isSendingHome = true;
        try
        {
            Screens.CloseAll();
            await Services.Navigator.ToMain();
            await MsgPopup.Open("lbl_club_out_title", "lbl_club_out");
        }
        finally
        {
            _isSendingHome = false;
        }
    }

    [Address("Screens/ClubScreen")]
    private static SceneObject Template() => new ClubScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new ClubScreenView());
}

public enum ClubScreenTab
{
    Hall = 0,
    Members = 1,
    Workshop = 2,
}

public sealed class ClubScreenModel
{
    public ClubScreenTab Tab { get; set; }

    /// <summary>Null if the player is in no club any more.</summary>
    public ClubDetails? CurrentClubDetails { get; set; }

    public int MembersCount { get; set; }

    /// <summary>Whether the player leads the club.</summary>
    public bool IsOwnerClub { get; set; }
    public ClubHallModel ClubHallModel { get; } = new();
    public ClubMembersModel ClubMembersModel { get; } = new();
    public ClubWorkshopsModel ClubWorkshopsModel { get; } = new();
}
