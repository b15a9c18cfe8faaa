using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows and hides a button after a delay in game time. The latest request wins.</summary>
/// <param name="showTime">Seconds.</param>
public sealed class AnimationButton(Control button, float showTime, float hideTime)
{
    private bool? _pendingState;
    private int _request;

    public void SetActive(bool active)
    {
        if (_pendingState == active) return;
        CancelPending();
        if (button.Object.ActiveSelf != active) ChangeLater(active, active ? showTime : hideTime).Forget();
    }

    public void Show() => ChangeNow(true);
    public void Hide() => ChangeNow(false);

    private async Task ChangeLater(bool active, float seconds)
    {
        var request = _request;
        _pendingState = active;
        await Wait.Seconds(seconds, button.Lifetime);
        if (request == _request) ChangeNow(active);
    }

    private void ChangeNow(bool active)
    {
        CancelPending();
        button.Object.SetActive(active);
    }

    private void CancelPending()
    {
        _request++;
        _pendingState = null;
    }
}
