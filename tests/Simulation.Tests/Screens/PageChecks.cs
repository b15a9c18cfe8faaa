/*
 * Looks for two kinds of mismatch on the pages that are open after the player has acted: amounts
 * that differ from the inventory, and lines that change only when the page is repainted or
 * reloaded. GetPlayer comes first in each check, which finds nothing if it returns null. Compare
 * turns the visible pages into lines of path and content, refreshes them, and sets the lines from
 * before against those from after. Lines that moved without a refresh, or that look like a time,
 * are left out.
 */
using System.Text.RegularExpressions;
using QVX.Cloud.Shared.Workshop;
using QVX.Tests;
using QVX.UI;
using QVX.UI.InventoryAmount;
using Vantra;
using Vantra.Ui;
using UiScreens = QVX.UI.Screens;

namespace QVX.Simulation;

/// <summary>Checks the current page of the player with screens, after an action.</summary>
internal static partial class PageChecks
{
    public static IEnumerable<string> FindWrongAmounts(SimulationRun run)
    {
        run.World.RunUntil(() => ReadWrongAmounts(run) is [], .2); // a page shows a change in the next frame
        // Reads the amounts anew instead of keeping those from the wait, so that only what is
        // still wrong now is returned.
        return ReadWrongAmounts(run);
    }

    /// <summary>
    /// Only the digits of the label count: "1,250" matches a held 1250, while a label without
    /// digits matches nothing, not even 0. It looks at the current page alone, unlike Read, which
    /// goes through all active ones.
    /// </summary>
    private static string[] ReadWrongAmounts(SimulationRun run) => GetPlayer(run) is not { } player ? [] : player.Do(static () =>
        UiScreens.CurrentScreen!.Object.GetAllBelow<InventoryAmountItem>()
            .Select(static pill => (Shown: pill.Label.Text, pill.ItemName, Held: Services.User.Game.Inventory.GetAmount(Services.Balance.GetItem(pill.ItemName)!)))
            .Where(static pill => string.Concat(pill.Shown.Where(char.IsAsciiDigit)) != pill.Held.ToString("F0"))
            .Select(static pill => $"{Page.Name} shows {pill.Shown} {pill.ItemName}, and the player has {pill.Held:F0}").ToArray());

    /// <summary>
    /// Next(3) has to give 0, so about one call in three compares. The draw happens at the call,
    /// but Compare is an iterator and does its work only once the result is enumerated.
    /// </summary>
    public static IEnumerable<string> CompareRepainted(SimulationRun run) => run.World.Random.Next(3) > 0 ? [] : Compare(run, "repainted", static () =>
    {
        // There is no task to wait for here, so the page has just the time that Compare lets pass
        // afterwards to show the change.
        UiScreens.ReportChange();
        return Task.CompletedTask;
    });

    public static IEnumerable<string> CompareReloaded(SimulationRun run) => run.World.Random.Next(4) > 0 ? [] : Compare(run, "reloaded", static () => Services.User.ReloadUser());

    private static IEnumerable<string> Compare(SimulationRun run, string cause, Func<Task> refresh)
    {
        if (GetPlayer(run) is not { } player) yield break;
        var (first, place) = player.Do(static () => (Read(), Locate()));
        // Two readings with no refresh between them tell which lines move by themselves. Without
        // the first, a running counter would be blamed on the refresh.
        run.World.Run(.2);
        var before = player.Do(Read);
        run.Wait(player.Do(refresh), $"{player}'s {place.Page} is {cause}");
        run.World.Run(.4);
        // If the page, the state, the jobs, the club or the date have changed meanwhile, lines may
        // rightly differ, so nothing is reported.
        if (GetPlayer(run) is null || player.Do(Locate) != place) yield break;
        var after = player.Do(Read);
        // If a line read "a/b/c/d = 5" at first and "a/b/c/d = 6" before the refresh, then
        // "a/b/c/d" is kept here, and whatever happens to that path later is ignored.
        var changing = first.Except(before).Select(GetLinePath).ToHashSet();
        // Except compares sets: a line that was there twice and is now there once counts as
        // unchanged, and so does a new order.
        var (removed, added) = (before.Except(after).Where(IsStill).ToArray(), after.Except(before).Where(IsStill).ToArray());
        // Yields one message at most, about the first line that went, or the first that came if
        // none went. The counts at its end tell how much more has changed.
        if (removed.Concat(added).FirstOrDefault() is { } line)
            yield return $"{player}'s {place.Page} said {removed.FirstOrDefault() ?? "nothing more"}, and when {cause} {added.FirstOrDefault(other => GetLinePath(other) == GetLinePath(line)) ?? "no longer"} ({removed.Length} lines went, {added.Length} came)";

        // Events change much on a page by themselves, as does the end of a job or of a day.
        static (string Page, string State, int Jobs, string? Club, DateTime Day) Locate() =>
            (Page.Name, StateChecks.Serialize(Services.User.Game.StateSnapshot), CountJobs(), DescribeClub(), Services.GetTime().Date);

        // Also those of other members of the player's club.
        static int CountJobs() => Services.User.Game.Cars.Count(static car => car.FindJobSlot(Services.GetTime()) is not null)
            + (Services.Club.ClubWorkshopService.CarSlots ?? []).Count(static slot => slot.IsHold(Services.GetTime()));

        // What only its owner changes. No event tells the other members, who read it when they reload.
        static string? DescribeClub() => Clubs.IsOwner || Services.Club.CurrentClubDetails is not { } club ? null
            : $"{club.Icon} {club.Description} {string.Join(' ', (Services.Club.ClubWorkshopService.NftSlots ?? []).Select(static slot => slot.HolderId))}";

        bool IsStill(string line) => !changing.Contains(GetLinePath(line)) && !ChangesWithTime().IsMatch(line);
    }

    /// <summary>Returns null when the player did nothing, or when the page does not keep its state, as when a day has just begun.</summary>
    private static ScreenPlayer? GetPlayer(SimulationRun run) =>
        run.World.Screen is { IsClosed: false } player && run.Actions.Any(action => action.Player == player)
        && player.Do(static () => Page.CanUse && Services.User.IsReady && Services.GetTime().TimeOfDay.TotalSeconds > 3 && UiScreens.CurrentScreen is not (LoginScreen or AgeGateScreen or ErrorPopup)
            && !UiScreens.Stack.Any(static screen => screen is HUDScreen or PvpMatchingScreen or PvpDuelsMatchingScreen))
            ? player : null;

    /// <summary>Reads all visible pages.</summary>
    private static List<string> Read() => [.. UiScreens.Stack.Where(static screen => screen.IsActive).SelectMany(static screen =>
        screen.Object.GetAllBelow<Label>().Select(static label => $"{GetPath(label)} = {label.Text}")
            .Concat(screen.Object.GetAllBelow<Control>().Select(static control => $"{GetPath(control)} = [{(control as IHasText)?.Text}] {(control.IsUsable ? "open" : "shut")}{(control is Button { IsChosen: true } ? " chosen" : "")}"))
            .Concat(screen.Object.GetAllBelow<Image>().Select(static image => $"{GetPath(image)} = <{image.Sprite?.Name}>")))];

    /// <summary>
    /// Joins the names of the object and up to three of its ancestors, outermost first. Objects
    /// with the same four names, such as rows of a list, share a path, so one that moves by itself
    /// excludes them all.
    /// </summary>
    private static string GetPath(Component component) => string.Join('/', Enumerable.Range(0, 4).Aggregate((Names: new List<string>(), At: component.Object), static (path, _) =>
    {
        // Above the root there is no object left, and the remaining rounds add nothing, which
        // makes the path shorter.
        if (path.At is { } at) path.Names.Insert(0, at.Name);
        return (path.Names, path.At?.Parent!);
    }).Names);

    private static string GetLinePath(string line) => line.Split(" = ")[0];

    /// <summary>Matches what changes with time, in all languages.</summary>
    [GeneratedRegex(@"messages/news|refresh/words/price/|passing/|condition/percent|\d+:\d\d|\d+ ?((h|min|s|d|std|t|j|g)\b|時間|小时|시간|日|天|일|分|분)|timer|time left|clock", RegexOptions.IgnoreCase)]
    private static partial Regex ChangesWithTime();
}
