using System.Numerics;
using QVX.Race;
using Vantra;

namespace QVX.Customizer;

/// <summary>One of the four wheels, in the variant that is installed.</summary>
public sealed class Wheel
{
    private readonly WheelVariant[] _variants;
    private WheelVariant? _current;

    /// <param name="suffix">fl, fr, rl or rr.</param>
    public Wheel(Transform parent, string suffix)
    {
        _variants = [.. FindVariants(parent, "locator_wheel_" + suffix)];
        Log.Assert(_variants.Length > 0, $"{parent.Object.Name} has no wheel {suffix}");
    }

    public WheelVariant Current => _current ?? throw new InvalidOperationException("The wheel's variant has not been selected yet.");

    public float Radius => Current.Radius;
    public float Width => Locator.LocalScale.X;
    public Transform Locator => Current.Locator;
    public Transform RimParent => Current.RimParent;
    public Transform? StockRimParent => Current.StockRimParent;
    public Transform ShownRim => StockRimParent is { Object.ActiveInHierarchy: true } stock ? stock : RimParent;
    public Transform? LowProfileLocator => Current.LowProfileLocator;
    public Material? StockMaterial => Current.StockMaterial;
    public SceneObject? Support => Current.Support;
    public bool IsRaceWheel => Locator.Object.Name.Contains("_rc");
    public bool HasCustomizableRim => StockRimParent is not null;

    public Transform? DefaultTire => Array.Find(Current.Tires, tire => tire.Object.ActiveSelf);
    public Transform? LowProfileTire => Array.Find(Current.LowProfileTires, tire => tire.Object.ActiveSelf);
    public Transform? Tire => LowProfileTire is { Object.ActiveInHierarchy: true } tire ? tire : DefaultTire;

    public bool IsLowProfileInstalled => LowProfileLocator is { } holder && LowProfileTire?.Parent != holder;

    public SceneObject[] NoRotationObjects => Current.GetNoRotationObjects();

    public void InitCurrentVariant()
    {
        if (_current is { Locator: var locator } && locator.Exists() && IsShown(locator)) return;
        _current = Array.Find(_variants, variant => IsShown(variant.Locator)) ?? _variants.FirstOrDefault();
    }

    /// <summary>Sets the size of the tyre. The first call only records the radius; later ones scale the wheel with it.</summary>
    /// <param name="discDiameter">Inches.</param>
    /// <param name="tyreProfile">Per cent of the width.</param>
    /// <param name="tyreWidth">Millimetres.</param>
    public void SetSize(float discDiameter, float tyreProfile, float tyreWidth)
    {
        var radius = CarCalculator.WheelDiam(tyreWidth, tyreProfile, discDiameter) / 2;
        if (Current.Radius > 0)
        {
            var scale = Locator.LocalScale;
            var size = radius * scale.Y / Current.Radius;
            Locator.LocalScale = new(scale.X, size, size);
        }
        Current.Radius = radius;
    }

    /// <summary>Moves the wheel's centre, but leaves its visible parts where they are across the car.</summary>
    public void SetPosition(Vector3 position)
    {
        var shift = (Locator.LocalPosition.X - position.X) / Locator.LocalScale.X;
        Locator.LocalPosition = position;
        var axis = Vector3.Transform(Vector3.UnitX, Locator.LocalRotation);
        foreach (var child in Locator.Children) child.LocalPosition += axis * shift;
    }

    public void InstallLowProfile()
    {
        if (LowProfileLocator is not { } holder) return;
        var place = DefaultTire?.LocalPosition ?? Vector3.Zero;
        var scale = Locator.LocalScale;
        foreach (var tire in Current.Tires) tire.SetParent(holder, worldPoseStays: false);
        foreach (var tire in Current.LowProfileTires)
        {
            tire.SetParent(Locator, worldPoseStays: false);
            tire.LocalPosition = place;
            tire.LocalScale = new(holder.LocalScale.Y / scale.X, 1, 1);
        }
        Locator.LocalScale = new(scale.X, holder.LocalScale.Y, holder.LocalScale.Z);
    }

    public void InstallDefaultProfile()
    {
        if (LowProfileLocator is not { } holder) return;
        Locator.LocalScale = new(Locator.LocalScale.X);
        foreach (var tire in Current.LowProfileTires) tire.SetParent(holder, worldPoseStays: false);
        foreach (var tire in Current.Tires) tire.SetParent(Locator, worldPoseStays: false);
    }

    /// <summary>Hides everything except the brake's drum and the tyre.</summary>
    public void ClearDragLeftside()
    {
        var tire = Tire;
        foreach (var child in Locator.Children)
            if (!child.Object.Name.Contains("drum")) child.Object.SetActive(false);
        if (tire is null) return;
        tire.Object.SetActive(true);
        tire.SetParent(Locator);
    }

    /// <summary>Whether the variant that a locator belongs to is visible. Also works before the car is in a scene.</summary>
    private static bool IsShown(Transform locator)
    {
        for (var above = locator; above is not null; above = above.Parent)
            if (!above.Object.ActiveSelf) return false;
        return true;
    }

    private static IEnumerable<WheelVariant> FindVariants(Transform parent, string prefix)
    {
        foreach (var child in parent.Children.ToArray())
        {
            if (child.Object.Name.StartsWith(prefix, StringComparison.Ordinal)) yield return new WheelVariant(child);
            else
                foreach (var deeper in FindVariants(child, prefix)) yield return deeper;
        }
    }
}
