using System.Numerics;
using QVX.UI;
using Vantra.Ui;
using UiScreens = QVX.UI.Screens;

namespace QVX.Simulation;

/// <summary>The page that a player sees, and what can be reached on it.</summary>
internal static class Page
{
    public static bool IsOpen<T>() where T : BaseScreen => UiScreens.CurrentScreen is T && CanUse;

    /// <summary>Whether the page has settled and accepts input. That of the dealer is inactive while the player turns the car.</summary>
    public static bool CanUse => UiScreens.IsInputEnabled && !Vantra.Scenes.IsLoading
        && UiScreens.CurrentScreen is { IsActive: true, Planimator: null or { Playing: false } } and not (SplashScreen or LoadingScreen or TransitionScreen) or CarDealerScreen { IsActive: false };

    public static bool SeeksRival => IsOpen<PvpMatchingScreen>() || IsOpen<PvpDuelsMatchingScreen>();

    /// <summary>Whether a search goes on, also while the player reads another page.</summary>
    public static bool IsSearching => UiScreens.IsInStack<PvpMatchingScreen>() || UiScreens.IsInStack<PvpDuelsMatchingScreen>();

    public static string Name => UiScreens.CurrentScreen?.GetType().Name ?? "no page";

    /// <summary>What is written in the fields of all visible pages.</summary>
    public static string TypedText => string.Join('\n', UiScreens.Stack.Where(static screen => screen.IsActive).SelectMany(static screen => screen.Object.GetAllBelow<InputField>()).Select(static input => input.Text));

    /// <summary>Returns the controls that a pointer can reach. Those with the same name are numbered.</summary>
    public static List<((string, int) Name, Control Control, Vector2 Place)> Reachable()
    {
        List<((string, int), Control, Vector2)> found = [];
        foreach (var screen in UiScreens.Stack.Where(static screen => screen.IsActive))
            foreach (var (name, controls) in screen.Object.GetAllBelow<Control>().GroupBy(Describe).Select(static kind => (kind.Key, kind)))
                foreach (var (at, control) in controls.Index())
                    if (control.IsUsable && FindPlace(control) is { } place) found.Add(((name, at), control, place));
        return found;
    }

    /// <summary>Returns a name without digits, which change.</summary>
    private static string Describe(Control control) =>
        string.Concat($"{control.Object.Parent?.Name}/{control.Object.Name}{((control as IHasText)?.Text is { Length: > 0 } text ? $" \"{text}\"" : "")}{(control.Object.Find("lock") is { ActiveInHierarchy: true } ? ", locked" : "")}".Where(static sign => !char.IsAsciiDigit(sign)));

    private static Vector2? FindPlace(Control control)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        control.Rect.GetWorldCorners(corners);
        var middle = (corners[0] + corners[2]) / 2 * (control.Object.GetAbove<Canvas>()?.Scale ?? 1);
        var place = new Vector2(middle.X, middle.Y);
        if (place.X < 0 || place.Y < 0 || place.X >= Vantra.Window.Size.X || place.Y >= Vantra.Window.Size.Y) return null;
        for (var hit = UserInterface.Current.Find(place); hit is not null; hit = hit.Parent)
            if (hit == control.Object) return place;
        return null;
    }
}
