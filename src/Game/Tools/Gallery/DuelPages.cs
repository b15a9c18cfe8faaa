using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>All stages of duels. The match is made up, because there is no opponent.</summary>
internal static class DuelPages
{
    [Address("Gallery/Duels/Start")] private static SceneObject[] Start() => Opens(static () => PvpStartScreen.Open());
    [Address("Gallery/Duels/Start/Stakes")] private static SceneObject[] StartForStakes() => Opens(static () => PvpDuelsStartScreen.Open());
    [Address("Gallery/Duels/Board")] private static SceneObject[] Board() => Opens(static () => PvpDuelsLeaderboardScreen.Open());

    [Address("Gallery/Duels/Board/Plain")] private static SceneObject[] PlainBoard() => Opens(static () => PvpLeaderboardScreen.Open());

    [Address("Gallery/Duels/Board/Coins")]
    private static SceneObject[] Coins() => Opens(static async () =>
    {
        PvpDuelsLeaderboardScreen.GetPresenter().SelectLeaderboardType(LeaderboardType.SoftCoin);
        await PvpDuelsLeaderboardScreen.Open();
    });

    /// <summary>A player who is on the leaderboard, and looks at the season before.</summary>
    [Address("Gallery/Duels/Board/Own")]
    private static SceneObject[] OwnPlace() => Opens(static async () =>
    {
        var presenter = PvpDuelsLeaderboardScreen.GetPresenter();
        await PvpDuelsLeaderboardScreen.Open();
        await Wait.Until(() => presenter.Model is { IsLoading: false, AvailableSeasons.Count: > 1 });
        presenter.OnSelectSeason(presenter.Model.AvailableSeasons[1].SeasonNum);
        await Wait.Until(() => presenter.Model is { SelectedSeason.IsFinished: true, Items.Count: > 0 });
        var player = Services.User.Game;
        presenter.Model.PlayerItem = new(player.PlayerId, 11.038, "fr", player.PlayerState.Name, player.CurrentCar!.State.ExternalId) { Rank = 41 };
        PvpDuelsLeaderboardScreen.Screen.View!.Repaint(presenter.Model);
        PvpDuelsLeaderboardScreen.Screen.View.LeaderboardScrollView.Scroll.Position = new(0, 1);
    });

    [Address("Gallery/Duels/Search")] private static SceneObject[] Search() => Opens(static () => PvpMatchingScreen.Open());

    [Address("Gallery/Duels/Found")]
    private static SceneObject[] Found() => Opens(static async () =>
    {
        await PvpMatchingScreen.Open();
        await WaitForRepaints();
        PvpMatchingScreen.Screen.View!.Repaint(new() { Opponent = Rival, Track = Services.Balance.GetCurrentRotation(Services.GetTime()).Track });
    });

    [Address("Gallery/Duels/Stakes/Bank")] private static SceneObject[] Bank() => Bets(static () => new());
    [Address("Gallery/Duels/Stakes/First")] private static SceneObject[] First() => Bets(static () => new() { PlayerIdTurn = PlayerId });
    [Address("Gallery/Duels/Stakes/Waiting")] private static SceneObject[] Waiting() => Bets(static () => new() { Turn = 1, PendingStake = Coin(400) }, raised: 400);
    [Address("Gallery/Duels/Stakes/Second")]
    private static SceneObject[] Second() =>
        Bets(static () => new() { Turn = 2, PlayerIdTurn = PlayerId, PendingStake = Coin(200), CurrentlyConfirmedBank = Coin(800) });
    [Address("Gallery/Duels/Stakes/Race")]
    private static SceneObject[] Race() =>
        Bets(static () => new() { Turn = 2, Finished = true, CurrentlyConfirmedBank = Coin(800) });

    [Address("Gallery/Duels/Stakes/Leave")]
    private static SceneObject[] Leave() =>
        Bets(static () => new() { PlayerIdTurn = PlayerId }, then: static () => PvpDuelsExitConfirmationPopup.Open(static () => [Coin(900)], Rival.Name, static () => { }));

    [Address("Gallery/Duels/Start/Stakes/de")] private static SceneObject[] StartInGerman() => WidgetPages.In("de", StartForStakes);
    [Address("Gallery/Duels/Search/de")] private static SceneObject[] SearchInGerman() => WidgetPages.In("de", Search);
    [Address("Gallery/Duels/Stakes/First/de")] private static SceneObject[] FirstInGerman() => WidgetPages.In("de", First);
    [Address("Gallery/Duels/Stakes/Waiting/de")] private static SceneObject[] WaitingInGerman() => WidgetPages.In("de", Waiting);
    [Address("Gallery/Duels/Stakes/Second/de")] private static SceneObject[] SecondInGerman() => WidgetPages.In("de", Second);
    [Address("Gallery/Duels/Stakes/Leave/de")] private static SceneObject[] LeaveInGerman() => WidgetPages.In("de", Leave);
    [Address("Gallery/Duels/Board/de")] private static SceneObject[] BoardInGerman() => WidgetPages.In("de", Board);
    [Address("Gallery/Duels/Start/ja")] private static SceneObject[] StartInJapanese() => WidgetPages.In("ja", Start);
    [Address("Gallery/Duels/Stakes/Second/ja")] private static SceneObject[] SecondInJapanese() => WidgetPages.In("ja", Second);
    [Address("Gallery/Duels/Board/ja")] private static SceneObject[] BoardInJapanese() => WidgetPages.In("ja", Board);

    private const string PlayerId = "me";

    private static DuelRival Rival => new("demo-rival", "Mika Dorn", Services.Balance.Cars.First(car => car.AssetName == "velletto_sparra"), 1281)
    {
        Look = ("demo-rival", static () => CampaignRival.GetCarLook("Mika Dorn", "velletto_sparra")),
    };

    private static ItemAmount Coin(decimal amount) => new(Services.Balance.ItemMapping.SoftCurrencyItem, amount);

    private static SceneObject[] Bets(Func<MatchStakesPod> match, decimal raised = 0, Func<Task>? then = null) => Opens(async () =>
    {
        await PvpDuelsMatchingScreen.Open();
        await WaitForRepaints();
        var pod = match();
        pod.EndOfTurn = Services.GetTime() + TimeSpan.FromSeconds(18);
        pod.MaxStakes = [Coin(184_250), new ItemAmount(Services.Balance.ItemMapping.HardCurrencyItem, 1320)];
        DuelTable table = new(pod, PlayerId, Services.Balance);
        PvpDuelsMatchingScreen.Screen.View!.Repaint(new()
        {
            Opponent = Rival, Table = table, CurrentState = table.State, EntryStake = Services.Balance.Stakes!.EntryStake,
            OwnRaise = new(Services.Balance.ItemMapping.SoftCurrencyItem, raised),
            AllowToExitStakes = !pod.Finished,
        });
        if (then is not null) await then();
    });

    /// <summary>Waits until the sign-in no longer causes the screen to repaint.</summary>
    private static async Task WaitForRepaints()
    {
        for (var i = 0; i < 5; i++) await Frame.Next();
    }

    private static SceneObject[] Opens(Func<Task> open) => Gallery.Opens(async () =>
    {
        var player = (DemoPlayer)Services.User;
        player.Game.PlayerState.Name = "Nova Vale";
        player.Car("tessik_nimbo").State.Customization = new() { PaintColor = "#FFB52EFF" };
        player.FinishJobs().Wear("tessik_nimbo", 86).SetAmount("soft", 184_250).SetAmount("hard", 1320).SetAmount("ticket_division", 4);
        await open();
    }, "tessik_nimbo", "velletto_sparra");
}
