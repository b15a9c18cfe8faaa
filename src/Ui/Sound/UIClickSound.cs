using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Plays a sound when its control is pressed. All controls of a screen get one automatically; a template adds its own
/// to use another sound.
/// </summary>
public sealed class UIClickSound : UiComponent, IPointerPress
{
    /// <summary>Name of a sound event. Null uses the default for the type of button: main, back or any other.</summary>
    [Authored(Optional = true)] public string? Clip { get; set; }

    /// <summary>Sound event for a press while the control is disabled.</summary>
    [Authored(Optional = true)] public string? DisabledClip { get; set; } = EventNames.Disabled;

    /// <summary>Adds click sounds to all controls below an object, except to tiles that have their own sounds for locked and unlocked.</summary>
    public static SceneObject AddTo(SceneObject screen)
    {
        foreach (var control in screen.GetAllBelow<Control>(includeInactive: true).ToArray())
        {
            if (control.Object.Get<ILockedTileClickHandler>() is null) control.Object.GetOrAdd<UIClickSound>();
        }
        return screen;
    }

    void IPointerPress.OnPointerDown(PointerEvent e)
    {
        if (e.Button != 0) return;
        var clip = Get<Control>() is { IsUsable: false } ? DisabledClip : Clip ?? DefaultFor(Get<Button>());
        if (string.IsNullOrEmpty(clip)) UISfxMixer.Play(UISfxType.Button);
        else UISfxMixer.Play(clip);
    }

    void IPointerPress.OnPointerUp(PointerEvent e) { }

    private static string? DefaultFor(Button? button) =>
        button is null ? null
        : button.Role == Style.Primary ? EventNames.MainButton
        : button.Icon == Icon.Back || button.Icon == Icon.Cross ? EventNames.Back
        : null;
}
