using QVX.Render;
using Vantra;

namespace QVX.UI;

/// <summary>For screens that turn the garage's camera when they are shown.</summary>
public abstract class FreeLookAxisValuesSetter : Component
{
    private FreeLookAxisPresetSetter? _setter;

    [Authored] public required string FreeLookObjectName { get; init; }

    public void Activate(string valueName) => _setter?.SetValue(valueName);

    protected override void OnEnable()
    {
        _setter = Scenes.FindAll<FreeLookAxisPresetSetter>().FirstOrDefault(setter => setter.Object.Name == FreeLookObjectName);
        if (_setter is null) EngineLog.Error($"Cannot find FreeLookAxisPresetSetter for name {FreeLookObjectName}");
    }
}
