using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A button that comes and goes after a moment of game time. The newest wish counts.</summary>
/// <param name="showTime">Seconds.</param>
public sealed class AnimationButton(Control button, float showTime, float hideTime)
{
    private bool? _wanted;
    private int _wish;

    public void SetActive(bool active)
    {
        if (_wanted == active) return;
        Forget();
        if (button.Object.ActiveSelf != active) ChangeLater(active, active ? showTime : hideTime).Forget();
    }

    public void Show() => ChangeNow(true);
    public void Hide() => ChangeNow(false);

    private async Task ChangeLater(bool active, float seconds)
    {
        var wish = _wish;
        _wanted = active;
        await Wait.Seconds(seconds, button.Lifetime);
        if (wish == _wish) ChangeNow(active);
    }

    private void ChangeNow(bool active)
    {
        Forget();
        button.Object.SetActive(active);
    }

    private void Forget()
    {
        _wish++;
        _wanted = null;
    }
}
