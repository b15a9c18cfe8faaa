using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Keeps a button from being pressed before it was read.</summary>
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
