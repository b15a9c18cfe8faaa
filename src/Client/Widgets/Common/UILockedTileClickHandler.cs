using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Plays the click sound of a tile depending on whether it is locked. The tile must not have another click sound.</summary>
public sealed class UILockedTileClickHandler : UiComponent, ILockedTileClickHandler
{
    /// <summary>Name of a sound event; empty for the standard button sound.</summary>
    public string Clip { get; set; } = "";

    public string DisabledClip { get; set; } = EventNames.Disabled;

    public void OnClick(bool isLocked)
    {
        var sound = isLocked ? DisabledClip : Clip;
        if (sound.Length > 0) UISfxMixer.Play(sound);
        else UISfxMixer.Play(UISfxType.Button);
    }
}
