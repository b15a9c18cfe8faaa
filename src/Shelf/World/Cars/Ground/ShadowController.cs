using Vantra;
using Vantra.Ui;

namespace QVX.Race;

/// <summary>Copies shadow settings that an animation changes to a label's text.</summary>
public sealed class ShadowController : Component
{
    private Label? _label;

    [Authored] public Color UnderlayColor { get; set; } = Color.White;
    [Authored] public float UnderlayOffsetX { get; set; }
    [Authored] public float UnderlayOffsetY { get; set; }
    [Authored] public float UnderlaySoftness { get; set; }

    protected override void OnEnable()
    {
        _label = Object.Get<Label>();
        Apply();
    }

    protected override void LateUpdate() => Apply();

    private void Apply()
    {
        if (_label.Exists()) _label.Shadow = new(UnderlayColor, UnderlaySoftness, UnderlayOffsetX, UnderlayOffsetY);
    }
}
