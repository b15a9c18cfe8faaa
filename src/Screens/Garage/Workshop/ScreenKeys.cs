using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>On the root of a screen with keys of its own: they sleep while another screen stands over it, which may have the same.</summary>
public sealed class ScreenKeys : UiComponent
{
    private Hotkey[]? _keys;

    protected override void Update()
    {
        _keys ??= [.. Object.GetAllBelow<Hotkey>(includeInactive: true)];
        var isTop = Screens.CurrentScreen == Get<BaseScreen>();
        foreach (var key in _keys)
            if (key.Enabled != isTop) key.Enabled = isTop;
    }
}
