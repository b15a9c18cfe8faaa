using QVX.Cloud.Shared.Data.Club;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Clubs, for a player who leads Torque Union, or for one without a club.</summary>
internal static class RivalPages
{
    [Address("Gallery/Rivals/Clubs")] private static SceneObject[] Clubs() => OpensOutside(static () => ClubJoinCreateScreen.Open());
    [Address("Gallery/Rivals/Clubs/Wait")] private static SceneObject[] Wait() => OpensOutside(static () => ClubJoinCreateScreen.Open(), hasToWait: true);
    [Address("Gallery/Rivals/Clubs/Info")] private static SceneObject[] Info() => OpensOutside(OpenInfo);
    [Address("Gallery/Rivals/Clubs/Info/Wait")] private static SceneObject[] InfoWait() => OpensOutside(OpenInfo, hasToWait: true);

    [Address("Gallery/Rivals/Clubs/Create")]
    private static SceneObject[] Create() => OpensOutside(static async () =>
    {
        await ClubJoinCreateScreen.Open();
        await CreateClubPopup.Open(ClubJoinCreateScreen.GetPresenter());
    });

    [Address("Gallery/Rivals/Club")] private static SceneObject[] Hall() => OpensClub(ClubScreenTab.Hall);
    [Address("Gallery/Rivals/Club/Members")] private static SceneObject[] Members() => OpensClub(ClubScreenTab.Members);
    [Address("Gallery/Rivals/Club/Workshops")] private static SceneObject[] Workshops() => OpensClub(ClubScreenTab.Workshop);
    [Address("Gallery/Rivals/Club/Garage")] private static SceneObject[] Garage() => Opens(static () => ClubWorkshopScreen.Open());
    [Address("Gallery/Rivals/Club/Board")] private static SceneObject[] Board() => Opens(static () => ClubLeaderboardScreen.Open());
    [Address("Gallery/Rivals/Club/Edit")] private static SceneObject[] Edit() => OpensClub(ClubScreenTab.Hall, static presenter => presenter.OnEditClub());
    [Address("Gallery/Rivals/Club/Leave")] private static SceneObject[] Leave() => OpensClub(ClubScreenTab.Members, static presenter => presenter.OnQuitClub());

    [Address("Gallery/Rivals/Club/Workshop")]
    private static SceneObject[] Workshop() =>
        OpensClub(ClubScreenTab.Workshop, static presenter => NftWorkshopInfoPopup.Show(presenter.Model.ClubWorkshopsModel.Items[0]).Forget());

    [Address("Gallery/Rivals/Clubs/de")] private static SceneObject[] ClubsInGerman() => WidgetPages.In("de", Wait);
    [Address("Gallery/Rivals/Clubs/Create/de")] private static SceneObject[] CreateInGerman() => WidgetPages.In("de", Create);
    [Address("Gallery/Rivals/Clubs/Info/de")] private static SceneObject[] InfoInGerman() => WidgetPages.In("de", InfoWait);
    [Address("Gallery/Rivals/Club/de")] private static SceneObject[] HallInGerman() => WidgetPages.In("de", Hall);
    [Address("Gallery/Rivals/Club/Workshops/de")] private static SceneObject[] WorkshopsInGerman() => WidgetPages.In("de", Workshops);
    [Address("Gallery/Rivals/Club/Garage/de")] private static SceneObject[] GarageInGerman() => WidgetPages.In("de", Garage);
    [Address("Gallery/Rivals/Club/Leave/de")] private static SceneObject[] LeaveInGerman() => WidgetPages.In("de", Leave);
    [Address("Gallery/Rivals/Clubs/ja")] private static SceneObject[] ClubsInJapanese() => WidgetPages.In("ja", Clubs);
    [Address("Gallery/Rivals/Clubs/Create/ja")] private static SceneObject[] CreateInJapanese() => WidgetPages.In("ja", Create);
    [Address("Gallery/Rivals/Club/Workshops/ja")] private static SceneObject[] WorkshopsInJapanese() => WidgetPages.In("ja", Workshops);

    private static async Task OpenInfo()
    {
        await ClubJoinCreateScreen.Open();
        var clubs = await Services.Club.GetRecommendedClubs();
        await ClubInfoPopup.Show(clubs[0], static () => Task.CompletedTask);
    }

    private static SceneObject[] OpensClub(ClubScreenTab tab, Action<ClubScreenPresenter>? then = null) => Opens(async () =>
    {
        ClubScreen.GetPresenter().OnTabSelected(tab);
        await ClubScreen.Open();
        then?.Invoke(ClubScreen.GetPresenter());
    });

    private static SceneObject[] OpensOutside(Func<Task> open, bool hasToWait = false) => Opens(async () =>
    {
        await Services.Club.LeaveClub();
        if (!hasToWait) Services.Club.CurrentMemberDetails!.LeaveAt -= TimeSpan.FromDays(2);
        await open();
    });

    private static SceneObject[] Opens(Func<Task> open) => Gallery.Opens(async () =>
    {
        var player = (DemoPlayer)Services.User;
        player.Game.PlayerState.Name = "Nova Vale";
        player.SetAmount("soft", 184_250).SetAmount("hard", 1320).SetAmount("ticket_division", 4);
        Services.Club.CurrentMemberDetails!.Role = ClubRole.Owner;
        await open();
    }, "tessik_nimbo", "velletto_sparra");
}
