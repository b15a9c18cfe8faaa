using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The component at a screen's root. <see cref="Screens"/> opens and closes it; the screen itself plays
/// the states "Show" and "Hide" of its <see cref="QVX.UI.Planimator"/>.
/// </summary>
public abstract partial class BaseScreen : UiComponent
{
    public const string ShowAnimation = Motion.Show, HideAnimation = Motion.Hide;

    private Control? _selection, _lastFocus;
    private int _hideCount;

    [Authored] public ScreenOptions Options { get; set; } = new();

    public bool IsActive => Object.ActiveSelf;

    /// <summary>Null for a screen without animations.</summary>
    public Planimator? Planimator => Get<Planimator>();
    public ScreenBlurController BlurController => Get<ScreenBlurController>()!;

    /// <summary>Counts up with each request to open a screen, so that the last one ends up on top.</summary>
    internal int RequestNumber { get; set; }

    internal bool IsHiding => Planimator is { Playing: true } planimator && planimator.IsCurrentState(HideAnimation);

    /// <summary>Runs before the screen becomes visible. Override it to fill a screen that must not appear empty.</summary>
    protected virtual async Task AsyncActivate() => await Frame.Next();

    /// <summary>Whether the screen may be hidden or closed now. Screens with unsaved changes ask the player first.</summary>
    public virtual Task<bool> CanHide() => Task.FromResult(true);

    /// <summary>Handles the back key. Screens with several steps override it to go back by one step.</summary>
    protected internal virtual void GoBack() => Screens.PopScreen();

    /// <summary>Called after the screen was removed from the stack for any reason. Must release callers that wait for its result.</summary>
    protected internal virtual void OnLeftStack() { }

    /// <summary>Shows or hides the screen. Completes when the animation has ended.</summary>
    public Task SetActive(bool active) => active ? Show() : Hide();

    private async Task Show()
    {
        if (IsActive && !IsHiding) return;
        Transform.MoveToLast();
        var hideCount = _hideCount;
        await AsyncActivate();
        // In the meantime it was closed, opened by another call, or covered by the next screen.
        if (!this.Exists() || !Options.DontCreateInTheStack && !Screens.Stack.Contains(this) || hideCount != _hideCount || IsActive && !IsHiding) return;
        _selection = null; // a newly opened screen starts with its default selection
        UISfxMixer.Play(UISfxType.Show);
        if (Planimator is { } planimator) planimator.PlayOnStart = false;
        Object.SetActive(false); // a screen that was still closing restarts, and repaints itself
        Object.SetActive(true);
        await PlayAnimation(ShowAnimation);
    }

    private async Task Hide()
    {
        _hideCount++;
        _selection = null;
        UISfxMixer.Play(UISfxType.Close);
        if (!IsActive) return;
        if (Get<ScreenLayer>() is { } layer) layer.IsFrozen = true; // the press that closes it often changes what it shows
        await PlayAnimation(HideAnimation, () => Object.SetActive(false));
    }

    private async Task PlayAnimation(string animation, Action? onEnd = null)
    {
        if (Planimator is not { } planimator)
        {
            onEnd?.Invoke();
            return;
        }
        planimator.Play(animation, onEnd);
        while (planimator.Playing && IsActive) await Frame.Next();
    }

    public void EnableInput(bool value)
    {
        if (Get<ScreenLayer>() is { } layer) layer.TakesPointer = value;
    }

    /// <summary>Protects the buttons that rest at first from a quick second press, which was meant for the popup or panel above.</summary>
    public void RestButtons()
    {
        foreach (var button in Object.GetAllBelow<Button>())
            if (button.RestsAtFirst) button.IgnoreSecondPress();
    }

    /// <summary>Remembers the focused control for the way back, but not while a pointer is used: Enter would then press an unmarked control.</summary>
    internal void SaveFocusForReturn()
    {
        var keys = UserInterface.Current;
        var selected = _selection ?? keys.Selected;
        _lastFocus = keys.ShowsFocus && selected.Exists() && selected.Object.GetAbove<BaseScreen>() == this ? selected : null;
    }

    /// <summary>Focuses the control that the player used last, after coming back to this screen.</summary>
    internal void RestoreFocusOnReturn()
    {
        if (_lastFocus.Exists() && _lastFocus.Object.ActiveInHierarchy && _lastFocus.IsUsable) UserInterface.Current.Select(_lastFocus);
        _lastFocus = null;
    }

    /// <summary>Remembers the selected control until the popup above is closed.</summary>
    internal void SaveSelection(Control selected) => _selection = selected;

    /// <returns>Null when the control can no longer be used.</returns>
    internal Control? TakeSavedSelection()
    {
        var saved = _selection;
        _selection = null;
        return saved.Exists() && saved.Object.ActiveInHierarchy && saved.IsUsable ? saved : null;
    }
}

/// <summary>
/// A concrete screen with a single instance. Its template has the address <c>"Screens/" + its name</c>:
/// <code>
/// public sealed class CreditsScreen : BaseScreen&lt;CreditsScreen&gt;
/// {
///     [Address("Screens/CreditsScreen")]
///     private static SceneObject Template() => Motion.Screen(new("Credits") { new CreditsScreen(), … });
/// }
/// await CreditsScreen.Open();
/// </code>
/// </summary>
public abstract class BaseScreen<T> : BaseScreen where T : BaseScreen<T>
{
    /// <summary>The single instance, created on first use.</summary>
    public static T Screen => Screens.Get<T>();

    /// <summary>Opens the screen. Completes when it is shown, or with null when the top screen refused to be hidden.</summary>
    public static Task<T?> Open() => Screens.PushAndOpen<T>();

    /// <summary>Closes the screen. Completes when the one below is shown again.</summary>
    public static Task Close() => Screens.PopScreen<T>();
}
