using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The component on a screen's root. <see cref="Screens"/> opens and closes it; here it shows and hides itself with
/// the states "Show" and "Hide" of its <see cref="QVX.UI.Planimator"/>.
/// </summary>
public abstract partial class BaseScreen : UiComponent
{
    public const string ShowAnimation = Motion.Show, HideAnimation = Motion.Hide;

    private Control? _selection, _way;
    private int _hides;

    [Authored] public ScreenOptions Options { get; set; } = new();

    public bool IsActive => Object.ActiveSelf;

    /// <summary>Without one the screen comes and goes at once.</summary>
    public Planimator? Planimator => Get<Planimator>();
    public ScreenBlurController BlurController => Get<ScreenBlurController>()!;

    internal bool IsHiding => Planimator is { Playing: true } planimator && planimator.IsCurrentState(HideAnimation);

    /// <summary>Runs before the screen becomes visible; a screen that must not be seen empty paints itself here.</summary>
    protected virtual async Task AsyncActivate() => await Frame.Next();

    /// <summary>Whether the screen may be hidden or closed now. One with unsaved work asks its player first.</summary>
    public virtual Task<bool> CanHide() => Task.FromResult(true);

    /// <summary>The back key. A screen with steps of its own goes back by one of them.</summary>
    protected internal virtual void GoBack() => Screens.PopScreen();

    /// <summary>The screen has left the stack, however that came. Whoever waits for its answer must be released.</summary>
    protected internal virtual void OnLeftStack() { }

    /// <summary>Completes when the screen stands still again.</summary>
    public Task SetActive(bool active) => active ? Show() : Hide();

    private async Task Show()
    {
        if (IsActive && !IsHiding) return;
        Transform.MoveToLast();
        var hides = _hides;
        await AsyncActivate();
        // Meanwhile it was closed, another opening was faster, or the next screen has already covered it.
        if (!this.Exists() || !Screens.Stack.Contains(this) || hides != _hides || IsActive && !IsHiding) return;
        _selection = null; // who comes anew begins anew
        UISfxMixer.Play(UISfxType.Show);
        if (Planimator is { } planimator) planimator.PlayOnStart = false;
        Object.SetActive(false); // one that was still leaving begins anew, and paints itself
        Object.SetActive(true);
        await Move(ShowAnimation);
    }

    private async Task Hide()
    {
        _hides++;
        _selection = null;
        UISfxMixer.Play(UISfxType.Close);
        if (IsActive) await Move(HideAnimation, () => Object.SetActive(false));
    }

    private async Task Move(string animation, Action? onEnd = null)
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

    /// <summary>Another screen comes: the keys find what led there again on the way back. A pointer leaves no mark, so Enter would press it unseen.</summary>
    internal void KeepWay()
    {
        var keys = Interface.Current;
        var selected = _selection ?? keys.Selected;
        _way = keys.ShowsFocus && selected.Exists() && selected.Object.GetAbove<BaseScreen>() == this ? selected : null;
    }

    /// <summary>The player is back: he stands where he left, not where a new visit begins.</summary>
    internal void TakeWay()
    {
        if (_way.Exists() && _way.Object.ActiveInHierarchy && _way.IsUsable) Interface.Current.Select(_way);
        _way = null;
    }

    /// <summary>What the keys were on, for the moment when the popup above is gone.</summary>
    internal void KeepSelection(Control selected) => _selection = selected;

    /// <returns>None when it cannot be used any more.</returns>
    internal Control? TakeSelection()
    {
        var kept = _selection;
        _selection = null;
        return kept.Exists() && kept.Object.ActiveInHierarchy && kept.IsUsable ? kept : null;
    }
}

/// <summary>
/// A concrete screen, of which there is one. Its template lies under <c>"Screens/" + its name</c>:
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
    /// <summary>The one instance, made at its first use.</summary>
    public static T Screen => Screens.Get<T>();

    /// <summary>Completes when the screen is shown; with null when the top screen did not give way.</summary>
    public static Task<T?> Open() => Screens.PushAndOpen<T>();

    /// <summary>Completes when the screen below is shown again.</summary>
    public static Task Close() => Screens.PopScreen<T>();
}
