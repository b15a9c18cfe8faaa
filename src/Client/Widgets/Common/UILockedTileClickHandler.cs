using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lets it be heard whether a tile that was pressed is locked. The tile then has no other click.</summary>
public sealed class UILockedTileClickHandler : UiComponent, ILockedTileClickHandler
{
    /// <summary>Names of sound events; without one it clicks like any button.</summary>
    public string Clip { get; set; } = "";

    public string DisabledClip { get; set; } = EventNames.Disabled;

    public void OnClick(bool isLocked)
    {
        var sound = isLocked ? DisabledClip : Clip;
        if (sound.Length > 0) UISfxMixer.Play(sound);
        else UISfxMixer.Play(UISfxType.Button);
    }
}
