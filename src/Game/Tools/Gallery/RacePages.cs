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
        Services.Player.Context!.GrantedUnlocks.Add("practice");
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

    /// <summary>What can only be had with the publisher's account stands behind a lock, which says so.</summary>
    [Address("Gallery/Race/Locked")]
    private static SceneObject[] Locked() => Result(
        15.084f, 15.11f, () => new() { [RewardType.Base] = Coins(700), [RewardType.Locked] = Coins(40, "hard") }, presses: 1, then: RewardNftInfoScreen.Open);

    private static SceneObject[] Result(
        float time, float rivalsTime, Func<Dictionary<RewardType, ItemArray>> rewards,
        int condition = 78, bool isFalseStart = false, int presses = 0, Func<Task>? then = null) => OnStrip(async () =>
    {
        var player = Services.Player.Context!;
        player.CurrentCar!.State.DurabilityState.SetDurabilityUnits(player.CurrentCar.State.Balance.Durability * condition / 100);
        var race = player.GameBalance.CampaignRaces[1];
        var isWin = !isFalseStart && time < rivalsTime;
        RaceSettings settings = new()
        {
            RaceBalance = player.GameBalance.GetRaceByMode(RaceMode.Campaign), CampaignRace = race, RaceDistance = race.RaceTrack.Distance, OwnerCar = Car, OpponentCar = race.Opponent.Car.AssetName,
        };
        RaceEndEssentials end = new() { Settings = settings, PlayerTime = time, OpponentTime = rivalsTime, IsWin = isWin };
        await RaceResultScreen.Open(new(end, CarRaceStats.Empty, rewards(), condition == 0 ? 0 : 3) { IsFalseStart = isFalseStart });
        for (var i = 0; i < presses; i++) RaceResultScreen.Screen.Presenter.OnNextButton();
        if (then is not null) await then();
    });

    /// <summary>With a car on the strip behind it.</summary>
    private static SceneObject[] OnStrip(Func<Task> open) => [.. TitlePlace.Scene(Car), .. Opens(open, Car)];

    private static ItemArray Coins(decimal amount, string item = "soft") => [new ItemAmount(Services.Player.Context?.GameBalance.GetItem(item), amount)];
}
