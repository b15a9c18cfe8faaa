/*
 * Lets a caller await the player's choice of a workshop. SelectWorkshop fills the list, opens the
 * popup and waits on a task that Answer completes, either with the chosen id or with an empty
 * string once the popup leaves the stack. The pending answer is the only state between these
 * steps, and it is taken out before it is completed.
 */
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks which of his workshops the player brings to the club.</summary>
public sealed class WorkshopChoicePopup : BaseScreen<WorkshopChoicePopup>
{
    private readonly UIPool<WorkshopChoiceView> _workshops = new();
    /// <summary>
    /// Null while nobody waits for a choice.
    /// </summary>
    private TaskCompletionSource<string>? _answer;

    [Authored] public required WorkshopChoiceView Workshop { get; init; }
    [Authored] public required Button CloseButton { get; init; }

    /// <returns>The token's id; empty when the player left without a choice.</returns>
    public static async Task<string> SelectWorkshop()
    {
        // A caller still waiting from before gets the empty answer, or its task would never end
        // once the field is replaced.
        Screen.Answer("");
        // Kept in a local too, since the field is null again once answered. Continuations run
        // asynchronously, so the caller's code does not run inside Answer, ahead of Close.
        var answer = Screen._answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
        Screen.ShowWorkshops();
        await Open();
        if (Screens.CurrentScreen == Screen) GameLoop.Current.Part<Interface>().Select(Screen.Workshop.Button);
        return await answer.Task;
    }

    protected override void OnLeftStack() => Answer("");

    protected override void OnWake() => CloseButton.SetAction(() => Close().Forget());

    private void ShowWorkshops()
    {
        // Items under any of the three locks are left out; an inventory without items gives an
        // empty list.
        var items = Services.NftInventory.Items?.Where(item => item.ItemClass == "Workshop" && item is { Locked: false, LockedByBlockchain: false, IsLocked: false }) ?? [];
        _workshops.Rebuild(items.Select(ClubWorkshopPiece.Of), Workshop, (row, piece, _) => row.Repaint(piece, Choose));
    }

    private void Choose(string nftId)
    {
        // Answered before closing, because leaving the stack answers with an empty string and the
        // first answer wins.
        Answer(nftId);
        Close().Forget();
    }

    private void Answer(string nftId)
    {
        // Cleared first, so a second call finds null and does nothing; SetResult would throw on a
        // completed task.
        var answer = _answer;
        _answer = null;
        answer?.SetResult(nftId);
    }

    [Address("Screens/WorkshopChoicePopup")]
    private static SceneObject Template()
    {
        Label title = new();
        Button close = new();
        WorkshopChoiceView workshop = new();
        var popup = PopupFrame.Build(
            new("WorkshopChoice") { new WorkshopChoicePopup { Options = { OpenAsPopup = true }, Workshop = workshop, CloseButton = close } },
            PopupFrame.Head(title, close),
            SocialPieces.List("workshops", Place.Size(height: 460), new Column { Stretches = true, Spacing = 8 }, workshop.Build()));
        popup.Find("box/head/title")!.Get<Localized>()!.Set("lbl_club_bring");
        return popup;
    }
}
