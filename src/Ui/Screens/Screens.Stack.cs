using Vantra;

namespace QVX.UI;

// Opening and closing. Two operations that begin close together run into one another on purpose: the last screen
// that was asked for ends up on top, and each of them leaves input switched on.
public sealed partial class Screens
{
    /// <summary>Opens a screen; null when the top screen does not give way.</summary>
    public static async Task<T?> PushAndOpen<T>() where T : BaseScreen
    {
        var screen = Get<T>();
        if (!screen.Options.OpenAsPopup && CurrentScreen is { } top && !await top.CanHide()) return null;
        bool isSeen;
        try
        {
            await Push<T>();
            isSeen = FindSeen().Contains(screen);
            await ActivateLastScreen(true);
            if (!screen.Options.OpenAsPopup) await HideBelow(screen);
        }
        catch
        {
            await TakeBack(screen);
            throw;
        }
        finally
        {
            EnableInput();
        }
        State.Opened.Fire(screen);
        return isSeen ? screen : null;
    }

    /// <summary>Puts a screen on top without showing it yet; the one below is hidden unless it may stay.</summary>
    public static async Task Push<T>() where T : BaseScreen
    {
        if (CurrentScreen is T same)
        {
            same.Object.SetActive(false);
            return;
        }
        var screen = Get<T>();
        EnableInput(screen.Options.DontBlockInputOnShowAnimation);
        BaseScreen[] before = [.. State.Active];
        if (screen.Options is { OpenAsPopup: false, CoversFirst: false } && CurrentScreen is { Options.DontHideInTheStack: false }) await WhenNextMayCome(Cover(), ChangesPlace(screen));
        State.Active.Remove(screen);
        // What was asked or said meanwhile stays on top: under a screen nobody would answer it.
        State.Active.Insert(State.Active.FindLastIndex(other => !other.Options.OpenAsPopup || before.Contains(other)) + 1, screen);
        State.Changed.Fire();
    }

    /// <summary>Puts a screen on top, hidden: it shows when those that are opened over it close. A way back.</summary>
    public static async Task<T> PushInStack<T>() where T : BaseScreen
    {
        var screen = Get<T>();
        if (IsInStack<T>()) return screen;
        State.Active.Add(screen);
        await ActivateLastScreen(false);
        return screen;
    }

    /// <summary>Puts a screen under the top one, hidden: whoever came by a short way goes back over it.</summary>
    public static void PutUnderTop<T>() where T : BaseScreen
    {
        if (IsInStack<T>()) return;
        State.Active.Insert(Count - 1, Get<T>());
        State.Changed.Fire();
    }

    /// <summary>Closes a screen without asking it.</summary>
    public static Task PopScreen<T>() where T : BaseScreen => Take(Get<T>());

    /// <summary>Closes a screen if it agrees; the last one stays.</summary>
    public static async Task PopScreen(BaseScreen screen)
    {
        if (await screen.CanHide() && Count >= 2) await Take(screen);
    }

    /// <summary>Closes the top screen if it agrees, as the back key does.</summary>
    public static void PopScreen()
    {
        if (CurrentScreen is { } top) PopScreen(top).Forget();
    }

    /// <summary>
    /// Shows or hides the top screen. A shown one has its 3D scene behind it, and a popup also the screens that it
    /// stands over.
    /// </summary>
    public static async Task<BaseScreen?> ActivateLastScreen(bool active)
    {
        if (CurrentScreen is not { } top) return null;
        if (!active) await top.SetActive(false);
        else if (!State.Leaving.Contains(top)) await Show(top); // else an overlay closed while the next screen is opening
        return top;
    }

    /// <summary>Empties the stack at once.</summary>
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

    private static async Task Take(BaseScreen screen)
    {
        EnableInput(false);
        try
        {
            if (State.Active.Remove(screen)) await WhenNextMayCome(Leave(screen), !screen.Options.DontHideInTheStack && FindSeen().Exists(ChangesPlace));
            if (await ActivateLastScreen(true) is { } back && !screen.Options.OpenAsPopup) back.TakeWay();
        }
        finally
        {
            EnableInput();
        }
        State.Changed.Fire();
    }

    /// <summary>What is seen together, from the bottom: the top screen and, under a popup, what it stands over.</summary>
    private static List<BaseScreen> FindSeen()
    {
        var first = State.Active.FindLastIndex(static screen => !screen.Options.OpenAsPopup);
        return State.Active[Math.Max(first, 0)..];
    }

    private static async Task Show(BaseScreen top)
    {
        var seen = FindSeen().FindAll(static screen => !State.Leaving.Contains(screen));
        foreach (var screen in seen)
        {
            if ((screen == top || !screen.IsActive) && screen.Options.AdditiveScene.Length > 0) await LoadAdditiveScene(screen.Options.AdditiveScene);
        }
        // While a place was loading, a page may have covered them, or a popup come over them.
        var seenNow = FindSeen();
        Task[] shown = [.. seen.Where(seenNow.Contains).Select(static screen => screen.SetActive(true))];
        foreach (var screen in seenNow) screen.Transform.MoveToLast(); // one from below has come after the popup over it
        await Task.WhenAll(shown);
    }

    private static bool ChangesPlace(BaseScreen next) => next.Options.AdditiveScene.Length > 0 && !IsSceneSeen(next.Options.AdditiveScene);

    /// <summary>On the way to another place the night falls while the screen still goes: after it, the old place would stand there alone.</summary>
    private static Task WhenNextMayCome(Task leaving, bool changesPlace)
    {
        if (!changesPlace) return leaving;
        State.Leaving = []; // the next one may be one of them
        leaving.Forget();
        return Task.CompletedTask;
    }

    private static async Task Cover()
    {
        State.Leaving = FindSeen().FindAll(static screen => screen.IsActive && !screen.Options.DontHideInTheStack);
        foreach (var screen in State.Leaving) screen.KeepWay();
        try
        {
            await Task.WhenAll(State.Leaving.Select(static screen => screen.SetActive(false)));
        }
        catch
        {
            EnableInput();
            throw;
        }
        finally
        {
            State.Leaving = [];
        }
    }

    /// <summary>Nothing, when the cover has closed again while it was still coming.</summary>
    private static Task HideBelow(BaseScreen cover)
    {
        var below = State.Active[..Math.Max(State.Active.IndexOf(cover), 0)].FindAll(static screen => screen.IsActive && !screen.Options.DontHideInTheStack && !screen.IsHiding);
        foreach (var screen in below) screen.KeepWay();
        return Task.WhenAll(below.Select(static screen => screen.SetActive(false)));
    }

    private static async Task Leave(BaseScreen screen)
    {
        try { await screen.SetActive(false); }
        finally
        {
            // Meanwhile it may have been opened again.
            if (!State.Active.Contains(screen)) screen.OnLeftStack();
        }
    }

    /// <summary>After a failed opening nothing would be seen: the screen before it comes back.</summary>
    private static async Task TakeBack(BaseScreen screen)
    {
        if (!State.Active.Remove(screen)) return;
        screen.Object.SetActive(false);
        screen.OnLeftStack();
        State.Changed.Fire();
        await ActivateLastScreen(true);
    }
}
