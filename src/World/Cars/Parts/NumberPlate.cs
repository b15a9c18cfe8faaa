using QVX.Presentation;
using Vantra;

namespace QVX.Customizer;

/// <summary>Gives a car that has an owner a number plate of its own instead of the model's; belongs on the root of its model.</summary>
internal sealed class NumberPlate : Component
{
    private string? _owner;
    private Texture2D? _lettering;

    /// <summary>Shows the owner's number. Must be called after the car's materials were applied, which restores the model's number.</summary>
    /// <param name="owner">The car's id, or the name of its driver; null keeps the model's number.</param>
    public void Show(string? owner)
    {
        if (owner != _owner)
        {
            Free();
            _owner = owner;
            if (!string.IsNullOrEmpty(owner)) _lettering = CarLettering.Paint(CarLettering.GetOwnerPlate(owner));
        }
        if (_lettering is null) return;
        foreach (var part in Object.Get<CarGeometry>()!.MeshRenderers)
            if (part.SharedMaterial.MainTexture?.Name == CarLettering.Name) CarGeometry.GetMaterial(part.MeshRenderer).MainTexture = _lettering;
    }

    protected override void OnDestroy() => Free();

    private void Free()
    {
        if (_lettering.Exists()) _lettering.Destroy();
        _lettering = null;
    }
}
