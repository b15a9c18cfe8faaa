using Vantra;

namespace QVX.UI;

// Opening and closing. Two operations may overlap: the screen that was requested last
// ends up on top, and each of them leaves input enabled.
public sealed partial class Screens
{
    /// <summary>Opens a screen. Returns null when the top screen refuses to be hidden, or all screens were unloaded in the meantime.</summary>
    public static async Task<T?> PushAndOpen<T>() where T : BaseScreen
    {
        var screen = Get<T>();
        if (screen.Options.DontCreateInTheStack)
        {
            await screen.SetActive(true);
            State.Opened.Fire(screen);
            return screen;
        }
        if (!screen.Options.OpenAsPopup && CurrentScreen is { } top && !await top.CanHide() || !screen.Exists()) return null;
        bool isVisible;
        try
        {
            await Push<T>();
            isVisible = GetVisibleScreens().Contains(screen);
            await ActivateLastScreen(true);
            if (!screen.Options.OpenAsPopup) await HideBelow(screen);
        }
        catch
        {
            await UndoOpening(screen);
            throw;
        }
        finally
        {
            EnableInput();
        }
        if (!screen.Exists()) return null;
        State.Opened.Fire(screen);
        return isVisible ? screen : null;
    }

    /// <summary>Puts a screen on top without showing it yet. Hides the one below unless its options keep it visible.</summary>
    public static async Task Push<T>() where T : BaseScreen
    {
        if (CurrentScreen is T same)
        {
            same.Object.SetActive(false);
            return;
        }
        var screen = Get<T>();
        EnableInput(screen.Options.DontBlockInputOnShowAnimation);
        screen.RequestNumber = ++State.Requests;
        if (screen.Options is { OpenAsPopup: false, CoversFirst: false } && CurrentScreen is { Options.DontHideInTheStack: false }) await WaitUnlessSceneChanges(HideVisible(), ChangesScene(screen));
        if (!screen.Exists()) return; // unloaded while the others were being hidden
        State.Active.Remove(screen);
        // Screens that were requested in the meantime stay on top. The player could not answer a popup below another screen.
        State.Active.Insert(State.Active.FindLastIndex(other => other.RequestNumber < screen.RequestNumber) + 1, screen);
        State.Changed.Fire();
    }

    /// <summary>
    /// Puts a hidden screen on top, but below popups, which it would bury. It is shown when the screens opened over it are closed, as a step of
    /// the way back.
    /// </summary>
    public static async Task<T> PushInStack<T>() where T : BaseScreen
    {
        var screen = Get<T>();
        if (IsInStack<T>()) return screen;
        State.Active.Insert(State.Active.FindLastIndex(static other => !other.Options.OpenAsPopup) + 1, screen);
        await screen.SetActive(false);
        return screen;
    }

    /// <summary>Inserts a hidden screen below the top one, so that going back from a shortcut leads to it.</summary>
    public static void InsertBelowTop<T>() where T : BaseScreen
    {
        if (IsInStack<T>()) return;
        State.Active.Insert(Count - 1, Get<T>());
        State.Changed.Fire();
    }

    /// <summary>Closes a screen without asking whether it can be hidden.</summary>
    public static Task PopScreen<T>() where T : BaseScreen => Close(Get<T>());

    /// <summary>Closes a screen if it can be hidden. The last one stays open.</summary>
    public static async Task PopScreen(BaseScreen screen)
    {
        if (await screen.CanHide() && Count > 1) await Close(screen);
    }

    /// <summary>Closes the top screen if it can be hidden, as the back key does.</summary>
    public static void PopScreen()
    {
        if (CurrentScreen is { } top) PopScreen(top).Forget();
    }

    /// <summary>
    /// Shows or hides the top screen. Showing it also loads its 3D scene and, for a popup, shows the screens
    /// below it.
    /// </summary>
    public static async Task<BaseScreen?> ActivateLastScreen(bool active)
    {
        if (CurrentScreen is not { } top) return null;
        if (!active) await top.SetActive(false);
        else if (!State.Hiding.Contains(top)) await Show(top); // otherwise an overlay was closed while the next screen is opening
        return top;
    }

    /// <summary>Closes all screens at once, without animations.</summary>
    public static void CloseAll()
    {
        BaseScreen[] closed = [.. State.Active];
        State.Active.Clear();
        foreach (var screen in closed)
        {
            screen.Object.SetActive(false);
            Release(screen);
        }
        State.Changed.Fire();
    }

    private static async Task Close(BaseScreen screen)
    {
        if (screen.Options.DontCreateInTheStack)
        {
            await screen.SetActive(false);
            return;
        }
        EnableInput(false);
        try
        {
            if (State.Active.Remove(screen))
            {
                if (screen.Options.OpenAsPopup) CurrentScreen?.RestButtons();
                await WaitUnlessSceneChanges(HideAndRelease(screen), !screen.Options.DontHideInTheStack && GetVisibleScreens().Exists(ChangesScene));
            }
            await ActivateLastScreen(true);
            if (!screen.Options.OpenAsPopup) CurrentScreen?.RestoreFocusOnReturn();
        }
        finally
        {
            EnableInput();
        }
        State.Changed.Fire();
    }

    /// <summary>Returns the screens that are visible together, from bottom to top: the top one and, below a popup, those that it covers.</summary>
    private static List<BaseScreen> GetVisibleScreens()
    {
        var first = State.Active.FindLastIndex(static screen => !screen.Options.OpenAsPopup);
        return State.Active[Math.Max(first, 0)..];
    }

    private static async Task Show(BaseScreen top)
    {
        var visible = GetVisibleScreens().FindAll(static screen => !State.Hiding.Contains(screen));
        foreach (var screen in visible)
        {
            if ((screen == top || !screen.IsActive) && screen.Options.AdditiveScene.Length > 0) await LoadAdditiveScene(screen.Options.AdditiveScene);
        }
        // While the scene was loading, a page may have covered them or a popup may have opened.
        var visibleNow = GetVisibleScreens();
        Task[] shown = [.. visible.Where(visibleNow.Contains).Select(static screen => screen.SetActive(true))];
        foreach (var screen in visibleNow) screen.Transform.MoveToLast(); // a screen from below may have moved above its popup
        await Task.WhenAll(shown);
    }

    private static bool ChangesScene(BaseScreen next) => next.Options.AdditiveScene.Length > 0 && !IsSceneShown(next.Options.AdditiveScene);

    /// <summary>Waits for the old screen to close, unless the 3D scene changes: the transition then starts at once to cover the old one.</summary>
    private static Task WaitUnlessSceneChanges(Task leaving, bool changesScene)
    {
        if (!changesScene) return leaving;
        State.Hiding = []; // the next screen may be one of them
        leaving.Forget();
        return Task.CompletedTask;
    }

    private static async Task HideVisible()
    {
        State.Hiding = GetVisibleScreens().FindAll(static screen => screen.IsActive && !screen.Options.DontHideInTheStack);
        foreach (var screen in State.Hiding) screen.SaveFocusForReturn();
        try
        {
            await Task.WhenAll(State.Hiding.Select(static screen => screen.SetActive(false)));
        }
        catch
        {
            EnableInput();
            throw;
        }
        finally
        {
            State.Hiding = [];
        }
    }

    /// <summary>Hides the screens below one that covers them. Does nothing if that one was closed while it was opening.</summary>
    private static Task HideBelow(BaseScreen cover)
    {
        var below = State.Active[..Math.Max(State.Active.IndexOf(cover), 0)].FindAll(static screen => screen.IsActive && !screen.Options.DontHideInTheStack && !screen.IsHiding);
        foreach (var screen in below) screen.SaveFocusForReturn();
        return Task.WhenAll(below.Select(static screen => screen.SetActive(false)));
    }

    private static async Task HideAndRelease(BaseScreen screen)
    {
        try { await screen.SetActive(false); }
        finally
        {
            // Meanwhile it may have been opened again.
            if (!State.Active.Contains(screen)) screen.OnLeftStack();
        }
    }

    /// <summary>Removes a screen that failed to open, and shows the previous one again.</summary>
    private static async Task UndoOpening(BaseScreen screen)
    {
        if (!State.Active.Remove(screen)) return;
        screen.Object.SetActive(false);
        screen.OnLeftStack();
        State.Changed.Fire();
        await ActivateLastScreen(true);
    }
}
