/*
 * Lets a simulated player look after his cars and settings: selecting, tuning, pictures, tutorial,
 * race region and news. Some deeds await a command or call directly; those whose service method
 * gives nothing to await call deed.Settle before they return. A result of false means that there
 * was nothing to do or that the answer was not the expected one.
 */
using Q2X.RaceServer;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls;

namespace QVX.Evenings;

internal static class Garage
{
    private static readonly byte[] Picture = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    public static readonly Choice[] Choices =
    [
        new("chooses a car", 2, ChooseCar), new("tunes a car", 2, Tune), new("sets up a test drive", 1, SetUpTestDrive), new("shows a picture of his car", 1, ShowPicture),
        new("learns", 1, Learn), new("chooses where he races", 1, ChooseRegion), new("reads his news", 1, ReadNews),
    ];

    private static IReadOnlyList<CarStateObject> Cars => Services.User.Game.Cars;

    private static async Task<bool?> ChooseCar(Deed deed)
    {
        await Services.User.Execute(new PlayerSelectCarCommand(deed.Pick(Cars).Id));
        return true;
    }

    /// <summary>With all three sliders, and some of the gears.</summary>
    private static async Task<bool?> Tune(Deed deed)
    {
        var car = deed.Pick(Cars).State;
        // Next leaves out its upper bound, so -10 to 49 become slider values from -1.0 to 4.9.
        foreach (var kind in CarTuningState.GetTuningStateTypes()) car.GetTuningState(kind)!.SetTuningValue(deed.Luck.Next(-10, 50) / 10f);
        // Between none and six gears get a value, each from 0.0 to 3.9.
        car.GetTuningState<CarTuningGearboxState>()!.SetGearTuningValue([.. Enumerable.Range(0, deed.Luck.Next(7)).Select(_ => deed.Luck.Next(40) / 10f)]);
        Services.User.ApplyTunings(car);
        await deed.Settle();
        return true;
    }

    private static async Task<bool?> SetUpTestDrive(Deed deed)
    {
        await Services.User.Execute(new TestDriveSettingsState.TestDriveSettingsChangedCommand(
            deed.Pick(Enum.GetValues<Distance>()), deed.Luck.Next(2) == 0, deed.Pick(Enum.GetValues<Surface>()), deed.Luck.Next(2) == 0));
        return true;
    }

    /// <summary>Others see the newest that has arrived.</summary>
    private static async Task<bool?> ShowPicture(Deed deed)
    {
        var (car, calls, player) = (deed.Pick(Cars), Services.Server.MethodExecutor, Services.User.Game.PlayerId);
        // Three digits always, so 7 becomes "-007". The name is kept without its ending because
        // the list of icons is compared that way below.
        var name = $"{car.Id}-{deed.Luck.Next(1000):000}";
        // The spread copies Picture into a new array, so the shared one stays as it is, and the
        // last byte makes pictures differ.
        await calls.Ask(player, new StoreCarImageCall(name + ".png", [.. Picture, (byte)deed.Luck.Next(256)]));
        // True only if exactly one name comes back and it is the one just stored; an older picture
        // still listed beside it gives false.
        return (await calls.GetAvailableCarIcons(player, car.Id)).FileNames is [var shown] && shown == name;
    }

    private static async Task<bool?> Learn(Deed deed)
    {
        var step = $"step {deed.Luck.Next(6)}";
        // One time in three the tutorial starts over, so steps can be finished again. Otherwise a
        // step already finished is left alone, and the deed still returns true.
        if (deed.Luck.Next(3) == 0) await Services.User.Execute(new PlayerResetTutorialCommand());
        else if (!Services.User.Game.PlayerState.TutorialSteps.Contains(step)) await Services.User.Execute(new PlayerFinishTutorialCommand(step));
        return true;
    }

    private static async Task<bool?> ChooseRegion(Deed deed)
    {
        // Covers both null and an empty array, as there would be nothing to pick from.
        if (await Services.RaceServerRegions.GetAvailableRegions() is not { Length: > 0 } regions) return false;
        await Services.RaceServerRegions.SetRaceServerRegion(deed.Pick(regions));
        return true;
    }

    private static async Task<bool?> ReadNews(Deed deed)
    {
        if (Services.User.Game.PlayerState.Notifications.Find(static news => !news.IsRead) is not { } news) return false;
        Services.User.ReadNotify(news.NotificationId);
        await deed.Settle();
        return true;
    }
}
