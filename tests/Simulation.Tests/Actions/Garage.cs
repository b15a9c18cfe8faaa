/*
 * Plays a player's doings away from the track: choosing and tuning cars, setting up test drives,
 * uploading pictures, lessons, regions and notifications. Each action works on the signed-in
 * user's state through Services and returns false where it finds nothing to do or its check fails.
 * Commands are awaited directly, while calls that return nothing to await are followed by
 * WaitForAnswers. Tune is also called by Races, in the middle of a race.
 */
using Q2X.RaceServer;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls;

namespace QVX.Simulation;

internal static class Garage
{
    /// <summary>
    /// ShowPicture appends one random byte, so that two uploads can differ in content.
    /// </summary>
    private static readonly byte[] Picture = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    /// <summary>
    /// The check for a busy race stands here and not in Tune, because Races calls Tune while its
    /// own race is busy; inside Tune, it would refuse that call.
    /// </summary>
    public static readonly ActionType[] Actions =
    [
        new("chooses a car", 2, ChooseCar), new("tunes a car", 2, static action => Races.IsBusy(action.Player) ? Task.FromResult<bool?>(false) : Tune(action, action.Pick(Cars).State)), new("sets up a test drive", 1, SetUpTestDrive), new("uploads a picture of a car", 1, ShowPicture),
        new("completes a lesson", 1, FinishTutorialStep), new("chooses a race server region", 1, ChooseRegion), new("reads a notification", 1, ReadNews),
    ];

    private static IReadOnlyList<CarStateObject> Cars => Services.User.Game.Cars;

    private static async Task<bool?> ChooseCar(PlayerAction action)
    {
        // A race that was entered but is idle does not block the choice, since the race keeps its
        // own car.
        if (Races.IsBusy(action.Player)) return false;
        await Services.User.Execute(new PlayerSelectCarCommand(action.Pick(Cars).Id));
        return true;
    }

    /// <summary>Changes all three sliders, and some of the gears.</summary>
    public static async Task<bool?> Tune(PlayerAction action, CarState car)
    {
        // Gives -1.0 to 4.9 in steps of 0.1, as the upper bound of Next is exclusive.
        foreach (var kind in CarTuningState.GetTuningStateTypes()) car.GetTuningState(kind)!.SetTuningValue(action.Random.Next(-10, 50) / 10f);
        // Sets none to six gears, each from 0.0 to 3.9.
        car.GetTuningState<CarTuningGearboxState>()!.SetGearTuningValue([.. Enumerable.Range(0, action.Random.Next(7)).Select(_ => action.Random.Next(40) / 10f)]);
        Services.User.ApplyTunings(car);
        await action.WaitForAnswers();
        return true;
    }

    private static async Task<bool?> SetUpTestDrive(PlayerAction action)
    {
        await Services.User.Execute(new TestDriveSettingsState.TestDriveSettingsChangedCommand(
            action.Pick(Enum.GetValues<Distance>()), action.Random.Next(2) == 0, action.Pick(Enum.GetValues<Surface>()), action.Random.Next(2) == 0));
        return true;
    }

    /// <summary>Uploads a picture of a car. Other players see the latest that has arrived.</summary>
    private static async Task<bool?> ShowPicture(PlayerAction action)
    {
        var (car, calls, player) = (action.Pick(Cars), Services.Server.MethodExecutor, Services.User.Game.PlayerId);
        var name = $"{car.Id}-{action.Random.Next(1000):000}";
        await calls.Ask(player, new StoreCarImageCall(name + ".png", [.. Picture, (byte)action.Random.Next(256)]));
        // True only if exactly one name is listed and it is the one just uploaded, here without
        // ".png".
        return (await calls.GetAvailableCarIcons(player, car.Id)).FileNames is [var shown] && shown == name;
    }

    private static async Task<bool?> FinishTutorialStep(PlayerAction action)
    {
        var step = $"step {action.Random.Next(6)}";
        // One time in three all lessons are reset; otherwise a step that is already finished is
        // not sent again, though the action still counts as done.
        if (action.Random.Next(3) == 0) await Services.User.Execute(new PlayerResetTutorialCommand());
        else if (!Services.User.Game.PlayerState.TutorialSteps.Contains(step)) await Services.User.Execute(new PlayerFinishTutorialCommand(step));
        return true;
    }

    private static async Task<bool?> ChooseRegion(PlayerAction action)
    {
        // The pattern refuses both null and an empty list, from which nothing could be picked.
        if (await Services.RaceServerRegions.GetAvailableRegions() is not { Length: > 0 } regions) return false;
        await Services.RaceServerRegions.SetRaceServerRegion(action.Pick(regions));
        return true;
    }

    private static async Task<bool?> ReadNews(PlayerAction action)
    {
        if (Services.User.Game.PlayerState.Notifications.Find(static news => !news.IsRead) is not { } news) return false;
        Services.User.ReadNotify(news.NotificationId);
        await action.WaitForAnswers();
        return true;
    }
}
