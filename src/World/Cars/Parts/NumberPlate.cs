using QVX.Presentation;
using Vantra;

namespace QVX.Customizer;

/// <summary>On the model of a car that belongs to somebody: its plates show a number of their own instead of the model's.</summary>
internal sealed class NumberPlate : Component
{
    private string? _owner;
    private Texture2D? _lettering;

    /// <summary>After the car was dressed, which brings the model's number back.</summary>
    /// <param name="owner">The car's id, or the name of its driver; without one the model's number stays.</param>
    public void Show(string? owner)
    {
        if (owner != _owner)
        {
            Free();
            _owner = owner;
            if (!string.IsNullOrEmpty(owner)) _lettering = CarLettering.Paint(CarLettering.GetOwnNumber(owner));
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
