using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Keeps the focus on the sliders: after any click, the next arrow key tunes again.</summary>
public sealed class TuningSlidersSelector : UiComponent
{
    private Control? _last;

    /// <summary>The slider that the buttons below step.</summary>
    public Slider? Slider => _last as Slider;

    protected override void Update()
    {
        if (Screens.CurrentScreen is not TuningScreen { IsActive: true } || !Screens.IsInputEnabled) return;
        var keys = UserInterface.Current;
        if (_last == keys.Selected && _last is { Object.ActiveInHierarchy: true }) return;
        if (keys.Selected is Slider { Object.ActiveInHierarchy: true } slider) Choose(slider);
        else if (_last is not { Object.ActiveInHierarchy: true }) Choose(Object.GetAllBelow<Slider>(includeInactive: false).FirstOrDefault(own => own.Object.ActiveInHierarchy));
        if (_last is not null) keys.Select(_last);
    }

    private void Choose(Slider? slider)
    {
        if (_last == slider) return;
        _last = slider;
        TuningScreen.Screen.StartRepaintAsync();
    }
}
