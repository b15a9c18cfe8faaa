using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Lets a control be heard when it is pressed. Every control of a screen gets one by itself; a template adds its own
/// where it wants another sound.
/// </summary>
public sealed class UIClickSound : UiComponent, IPointerPress
{
    /// <summary>Name of a sound event; without one it is the usual click, a deeper one for a main button, or the way back.</summary>
    [Authored(Optional = true)] public string? Clip { get; set; }

    /// <summary>Of a control that cannot be used now.</summary>
    [Authored(Optional = true)] public string? DisabledClip { get; set; } = EventNames.Disabled;

    /// <summary>Gives all controls below an object the usual click, but for tiles that tell by their sound whether they are locked.</summary>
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
        var clip = Get<Control>() is { IsUsable: false } ? DisabledClip : Clip ?? UsualOf(Get<Button>());
        if (string.IsNullOrEmpty(clip)) UISfxMixer.Play(UISfxType.Button);
        else UISfxMixer.Play(clip);
    }

    void IPointerPress.OnPointerUp(PointerEvent e) { }

    private static string? UsualOf(Button? button) =>
        button is null ? null
        : button.Role == Style.Primary ? EventNames.MainButton
        : button.Icon == Icon.Back || button.Icon == Icon.Cross ? EventNames.Back
        : null;
}
