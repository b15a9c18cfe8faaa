using QVX.Render;
using Vantra;

namespace QVX.UI;

/// <summary>Base class for screens that select a view of the garage's camera when they are shown.</summary>
public abstract class FreeLookAxisValuesSetter : Component
{
    private FreeLookAxisPresetSetter? _setter;

    [Authored] public required string FreeLookObjectName { get; set; }

    public void Activate(string valueName) => _setter?.SetValue(valueName);

    protected override void OnEnable()
    {
        FreeLookAxisPresetSetter[] cameras = [.. Scenes.FindAll<FreeLookAxisPresetSetter>()];
        _setter = Array.Find(cameras, setter => setter.Object.Name == FreeLookObjectName);
        // A screen that was opened without its scene has no camera to move.
        if (_setter is null && cameras is not []) Log.Error($"Cannot find FreeLookAxisPresetSetter for name {FreeLookObjectName}");
    }
}
