using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows one set of objects while the toggle on this object is on, and another while it is off.</summary>
public sealed class CanvasToggledObjects : UiComponent
{
    [Authored] public List<SceneObject> On { get; } = [];
    [Authored] public List<SceneObject> Off { get; } = [];
    [Authored(Optional = true)] public AuthoredCall? OnEvent { get; set; }
    [Authored(Optional = true)] public AuthoredCall? OffEvent { get; set; }

    protected override void OnWake()
    {
        var toggle = Get<Toggle>()!;
        toggle.Changed += Change;
        Apply(toggle.IsOn);
        if (toggle.IsOn) OnEvent?.Invoke();
    }

    protected override void OnDestroy()
    {
        if (Get<Toggle>() is { } toggle) toggle.Changed -= Change;
    }

    private void Change(bool isOn)
    {
        Apply(isOn);
        (isOn ? OnEvent : OffEvent)?.Invoke();
    }

    private void Apply(bool isOn)
    {
        On.SetActive(isOn);
        Off.SetActive(!isOn);
    }
}
