using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>The screens round a race.</summary>
internal static class RacePages
{
    private const string Car = "kettra_boxen";

    [Address("Gallery/Race/Start")]
    private static SceneObject[] Start() => Opens(() =>
    {
        Services.User.Game.GrantedUnlocks.Add("practice");
        return StartRaceScreen.Open();
    });

    [Address("Gallery/Race/StartFirst")]
    private static SceneObject[] StartFirst() => Opens(() => StartRaceScreen.Open(), Car);

    [Address("Gallery/Race/Win")]
    private static SceneObject[] Win() => OnStrip(() => WinLoseTransitionScreen.Open(win: true));

    [Address("Gallery/Race/Lose")]
    private static SceneObject[] Lose() => OnStrip(() => WinLoseTransitionScreen.Open(win: false));

    [Address("Gallery/Race/Won")]
    private static SceneObject[] Won() => Result(15.084f, 15.11f, () => new() { [RewardType.Base] = Coins(700) });

    [Address("Gallery/Race/Rewards")]
    private static SceneObject[] Rewards() => Result(15.084f, 15.11f, () => new() { [RewardType.Base] = Coins(700) }, presses: 1);

    [Address("Gallery/Race/Lost")]
    private static SceneObject[] Lost() => Result(15.891f, 15.704f, () => []);

    [Address("Gallery/Race/Broken")]
    private static SceneObject[] Broken() => Result(25.901f, 24.861f, () => [], condition: 0);

    [Address("Gallery/Race/FalseStart")]
    private static SceneObject[] FalseStart() => Result(1, 15.704f, () => [], isFalseStart: true);

    [Address("Gallery/Race/Reward")]
    private static SceneObject[] Reward() => Result(15.084f, 15.11f, () => new() { [RewardType.CampaignChapterComplete] = [.. Coins(500), .. Coins(20, "hard")] }, presses: 1);

    /// <summary>Equal times in a duel.</summary>
    [Address("Gallery/Race/CalledOff")] private static SceneObject[] CalledOff() => Result(15.084f, 15.084f, () => [], isCalledOff: true);

    // What the last rival of each class says after losing.
    [Address("Gallery/Race/Rival/D")] private static SceneObject[] LastOfD() => Result(14.379f, 14.452f, () => [], lastOf: "D");
    [Address("Gallery/Race/Rival/C")] private static SceneObject[] LastOfC() => Result(13.012f, 13.041f, () => [], lastOf: "C", car: "selvane_aurel");
    [Address("Gallery/Race/Rival/B")] private static SceneObject[] LastOfB() => Result(11.588f, 11.67f, () => [], lastOf: "B", car: "brannock_drover");
    [Address("Gallery/Race/Rival/A")] private static SceneObject[] LastOfA() => Result(10.423f, 10.431f, () => [], lastOf: "A", car: "aldwyn_merle");
    [Address("Gallery/Race/Rival/S")] private static SceneObject[] LastOfS() => Result(8.702f, 8.79f, () => [], lastOf: "S", car: "xarion_null");

    /// <summary>Rewards that need a publisher account are behind a lock, which says so.</summary>
    [Address("Gallery/Race/Locked")]
    private static SceneObject[] Locked() => Result(
        15.084f, 15.11f, () => new() { [RewardType.Base] = Coins(700), [RewardType.Locked] = Coins(40, "hard") }, presses: 1, then: RewardNftInfoScreen.Open);

    private static SceneObject[] Result(
        float time, float rivalsTime, Func<Dictionary<RewardType, ItemArray>> rewards,
        int condition = 78, bool isFalseStart = false, bool isCalledOff = false, int presses = 0, Func<Task>? then = null, string? lastOf = null, string car = Car) => OnStrip(async () =>
    {
        var player = Services.User.Game;
        player.CurrentCar!.State.DurabilityState.SetDurabilityUnits(player.CurrentCar.State.Balance.Durability * condition / 100);
        var races = player.GameBalance.CampaignRaces;
        var campaignRace = lastOf is null ? races[1] : races.Last(race => race.CampaignChapter.CampaignClass.AllowedCarClass.Name == lastOf);
        var isWin = !isFalseStart && time < rivalsTime;
        RaceSettings settings = new()
        {
            RaceBalance = player.GameBalance.GetRaceByMode(RaceMode.Campaign), CampaignRace = campaignRace, RaceDistance = campaignRace.RaceTrack.Distance,
            OwnerCar = car, OpponentCar = campaignRace.Opponent.Car.AssetName,
        };
        RaceEndEssentials end = new() { Settings = settings, PlayerTime = time, OpponentTime = rivalsTime, IsWin = isWin };
        await RaceResultScreen.Open(new(end, rewards(), condition == 0 ? 0 : 3) { IsFalseStart = isFalseStart, IsCalledOff = isCalledOff });
        for (var i = 0; i < presses; i++) RaceResultScreen.Screen.Presenter.OnNextButton();
        if (then is not null) await then();
    }, car);

    /// <summary>Opens a screen with a car on the strip behind it.</summary>
    private static SceneObject[] OnStrip(Func<Task> open, string car = Car) => [.. TitlePlace.Scene(car, .78f), .. Opens(open, car)];

    private static ItemArray Coins(decimal amount, string item = "soft") => [new ItemAmount(Services.User.GameContext?.GameBalance.GetItem(item), amount)];
}
