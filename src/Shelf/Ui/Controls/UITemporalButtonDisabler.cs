using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Disables a button for a moment, so that it is not pressed before the player has read it.</summary>
public sealed class UITemporalButtonDisabler : UiComponent
{
    private double _startTime;

    [Authored] public float TimeForDisable { get; set; } = 1;

    protected override void OnStart()
    {
        _startTime = GameTime.UnscaledNow;
        Get<Button>()!.IsInteractable = false;
    }

    protected override void Update()
    {
        if (GameTime.UnscaledNow - _startTime <= TimeForDisable) return;
        Get<Button>()!.IsInteractable = true;
        Enabled = false;
    }
}
