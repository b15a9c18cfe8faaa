using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Campaign, missions and divisions of a player who has won seven races of the first class.</summary>
internal static class CareerPages
{
    private static readonly CampaignRace SecondChapter = new(1, 2, 2);

    [Address("Gallery/Career/Classes")] private static SceneObject[] Classes() => Opens(static () => CampaignClassesScreen.Open());
    [Address("Gallery/Career/Classes/New")] private static SceneObject[] FirstClass() => Opens(static () => CampaignClassesScreen.Open(), new(1, 1, 0));
    [Address("Gallery/Career/Classes/OtherCar")] private static SceneObject[] SecondClass() => Opens(static () => CampaignClassesScreen.Open(), new(1, 4, 5));
    [Address("Gallery/Career/Chapters")] private static SceneObject[] Chapters() => Opens(static () => CampaignChaptersScreen.Open());
    [Address("Gallery/Career/Chapters/C")] private static SceneObject[] ChaptersOfC() => Opens(static () => CampaignChaptersScreen.Open(), new(2, 2, 2));
    [Address("Gallery/Career/Chapters/B")] private static SceneObject[] ChaptersOfB() => Opens(static () => CampaignChaptersScreen.Open(), new(3, 2, 2));
    [Address("Gallery/Career/Chapters/A")] private static SceneObject[] ChaptersOfA() => Opens(static () => CampaignChaptersScreen.Open(), new(4, 2, 2));
    [Address("Gallery/Career/Chapters/S")] private static SceneObject[] ChaptersOfS() => Opens(static () => CampaignChaptersScreen.Open(), new(5, 2, 2));
    [Address("Gallery/Career/Races/C")] private static SceneObject[] RacesOfC() => Opens(static () => CampaignRacesScreen.Open(), new(2, 2, 2));
    [Address("Gallery/Career/Races/S")] private static SceneObject[] RacesOfS() => Opens(static () => CampaignRacesScreen.Open(), new(5, 4, 4));
    [Address("Gallery/Career/Races")] private static SceneObject[] Races() => Opens(static () => CampaignRacesScreen.Open());

    [Address("Gallery/Career/Races/Passed")]
    private static SceneObject[] PassedRace() => Opens(static () => CampaignRacesScreen.Open(Services.Balance.CampaignRaces[0].CampaignChapter));

    [Address("Gallery/Career/Missions")] private static SceneObject[] Missions() => Opens(OpenMissions);
    [Address("Gallery/Career/Missions/Info")] private static SceneObject[] MissionsInfo() => Opens(static () => OpenMissions(MissionsInfoScreen.Open));

    [Address("Gallery/Career/Missions/Gift")]
    private static SceneObject[] Gift() => Opens(static () => OpenMissions(static () =>
    {
        var step = Services.Balance.DailyMissionsRewards[3];
        MissionsDailyRewardPopup.Open(step.Reward, step.CurrencyRequired);
        return Task.CompletedTask;
    }));

    [Address("Gallery/Career/Classes/de")] private static SceneObject[] ClassesInGerman() => WidgetPages.In("de", SecondClass);
    [Address("Gallery/Career/Chapters/de")] private static SceneObject[] ChaptersInGerman() => WidgetPages.In("de", Chapters);
    [Address("Gallery/Career/Races/de")] private static SceneObject[] RacesInGerman() => WidgetPages.In("de", Races);
    [Address("Gallery/Career/Missions/de")] private static SceneObject[] MissionsInGerman() => WidgetPages.In("de", Missions);
    [Address("Gallery/Career/Tiers/de")] private static SceneObject[] TiersInGerman() => WidgetPages.In("de", Tiers);
    [Address("Gallery/Career/Divisions/de")] private static SceneObject[] DivisionsInGerman() => WidgetPages.In("de", LastDivision);
    [Address("Gallery/Career/Divisions/Ladder/de")] private static SceneObject[] LadderInGerman() => WidgetPages.In("de", Ladder);
    [Address("Gallery/Career/Divisions/Up/de")] private static SceneObject[] MovedUpInGerman() => WidgetPages.In("de", MovedUp);

    [Address("Gallery/Career/Tiers")] private static SceneObject[] Tiers() => Opens(static () => DivisionsTierScreen.Open());
    [Address("Gallery/Career/Divisions")] private static SceneObject[] Divisions() => OpensDivisions(473, OpenBoard);
    [Address("Gallery/Career/Divisions/Last")] private static SceneObject[] LastDivision() => OpensDivisions(2140, static () => DivisionsScreen.Open());

    /// <summary>Adds the made-up player to the leaderboard, because the simulated city does not rank them.</summary>
    private static async Task OpenBoard()
    {
        await DivisionsScreen.Open();
        var model = DivisionsScreen.GetPresenter().Model;
        await Wait.Until(() => model.LeaderboardState == LeaderboardState.Loaded);
        model.PlayerItem = new(Services.User.Id, 473, "", Services.User.Name, 5, "");
        foreach (var driver in model.SubdivisionLeaderBoard.Skip(4)) driver.Rank++;
        model.SubdivisionLeaderBoard.Insert(4, model.PlayerItem);
        DivisionsScreen.Screen.StartRepaintAsync();
    }

    [Address("Gallery/Career/Divisions/Ladder")]
    private static SceneObject[] Ladder() => OpensDivisions(530, static async () =>
    {
        await DivisionsScreen.Open();
        DivisionsScreen.GetPresenter().OpenDivisionsProgressInfo();
    });

    [Address("Gallery/Career/Divisions/Up")] private static SceneObject[] MovedUp() => OpensDivisions(412, static () => ShowPoints(40));
    [Address("Gallery/Career/Divisions/Lost")] private static SceneObject[] Lost() => OpensDivisions(430, static () => ShowPoints(-10));

    [Address("Gallery/Career/Divisions/Reward")]
    private static SceneObject[] PromotionReward() => OpensDivisions(430, static async () =>
    {
        await OpenBoard();
        DivisionsScreen.GetPresenter().OpenDivisionsPromotionRewardInfo();
    });

    [Address("Gallery/Career/Divisions/Season")]
    private static SceneObject[] SeasonEnd() => OpensDivisions(2140, static async () =>
    {
        await DivisionsScreen.Open();
        var balance = Services.Balance;
        DivisionEndRewardPopup.Show(new()
        {
            SeasonNumber = 3, SubdivisionCode = "band_20-D", LeaderboardPlace = 4,
            Reward = [.. new[] { ("soft", 1500), ("hard", 10), ("ticket_division", 5) }.Select(item => new ItemAmount(balance.GetItem(item.Item1), item.Item2))],
        }).Forget();
    });

    private static async Task ShowPoints(int change)
    {
        await DivisionsScreen.Open();
        DivisionsUpdateLevelPopup.Open(new(new ItemAmount(Services.User.CurrentCarBalance!.CarClass.DivisionCurrency, change)), null);
    }

    private static SceneObject[] OpensDivisions(int points, Func<Task> open) => Opens(() =>
    {
        ((DemoPlayer)Services.User).SetAmount("points_D", points);
        return open();
    });

    private static Task OpenMissions() => OpenMissions(static () => Task.CompletedTask);

    /// <summary>Opens the missions as in the middle of an evening: one mission and one gift can be claimed.</summary>
    private static async Task OpenMissions(Func<Task> over)
    {
        var player = (DemoPlayer)Services.User;
        var state = player.Game.PlayerState.MissionsState;
        (string Name, float Progress)[] missions =
        [
            ("daily_0_first_1", 1), ("daily_0_first_2", 3), ("daily_0_first_3", 4), ("weekly_1_1", 22), ("weekly_3_2", 0), ("once_buy_3", 2), ("once_win_050", 31), ("once_win_075", 31),
            ("once_win_100", 31), ("once_win_125", 31), ("once_win_150", 31),
        ];
        state.Missions = [.. missions.Select(static mission =>
        {
            var begun = MissionProgressState.Create(mission.Name, DemoPlayer.Begin.AddHours(mission.Name.StartsWith("daily") ? 7.2 : 70));
            begun.Progress = mission.Progress;
            return begun;
        })];
        state.Missions[0].SetClaimed();
        state.ClaimedDailyRewards = ["daily_step_1", "daily_step_2"];
        player.SetAmount("activity", 60);
        Services.MissionsProcessor.InvalidateMissionsState();
        await MissionsScreen.Open();
        await over();
    }

    private static SceneObject[] Opens(Func<Task> open, CampaignRace? passed = null) =>
    [
        new("page")
        {
            new ScreenOpener
            {
                Open = async () =>
                {
                    var player = await DemoPlayer.SignIn("kettra_boxen", "pomlo_tik");
                    player.Game.PlayerState.Name = "Nova Vale";
                    player.FinishJobs().Wear("kettra_boxen", 86).SetAmount("soft", 3180).SetAmount("hard", 14).SetAmount("ticket_division", 7);
                    await player.Execute(new SetCampaignProgressCommand("") { RaceToSet = passed ?? SecondChapter });
                    await open();
                },
            },
        },
    ];
}
