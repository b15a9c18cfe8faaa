using Vantra;

namespace QVX.Customizer;

/// <summary>The pieces of one wheel in one variant, found by the names below its locator.</summary>
public sealed class WheelVariant
{
    public WheelVariant(Transform locator)
    {
        Locator = locator;
        Support = locator.Object.SlowlyGetFirstChildByNamePart("support_");

        var rim = locator.Object.SlowlyGetFirstChildByNamePart("_custom");
        if (rim is null) locator.Object.Add(rim = new SceneObject("rim_custom"));
        RimParent = rim.Transform;
        RimParent.EulerAngles = new(-90, RimParent.EulerAngles.Y, 0);

        if (locator.Object.SlowlyGetFirstChildByNamePart("_stock") is { } stock)
        {
            StockRimParent = stock.Transform;
            StockMaterial = stock.GetAllBelow<MeshRenderer>(includeInactive: true)
                .FirstOrDefault(renderer => renderer.Object.ActiveSelf)?.Material;
        }

        Tires = FindDirectChildren(locator, "Tire");
        Log.Assert(Tires.Length > 0 || locator.Object.Path.StartsWith("tank"), locator.Object.Name);

        LowProfileTires = [];
        LowProfileLocator = locator.Parent?.Object.Find(locator.Object.Name.Replace("wheel", "wheel_LP"))?.Transform;
        if (LowProfileLocator is null) return;
        LowProfileTires = FindDirectChildren(LowProfileLocator, "Tire");
        Log.Assert(LowProfileTires.Length > 0, LowProfileLocator.Object.Name);
        LowProfileLocator.Object.SetActive(false);
    }

    /// <summary>Metres; 0 until the wheel is sized.</summary>
    public float Radius { get; set; }
    public Material? StockMaterial { get; }
    public SceneObject? Support { get; }

    /// <summary>The physics moves this.</summary>
    public Transform Locator { get; }
    public Transform RimParent { get; }
    public Transform? StockRimParent { get; }
    public Transform? LowProfileLocator { get; }
    public Transform[] Tires { get; }
    public Transform[] LowProfileTires { get; }

    /// <summary>Brake parts, which follow the steering but not the wheel's spin.</summary>
    public SceneObject[] GetNoRotationObjects() =>
        [.. Locator.Object.SlowlyGetAllChildrenByNamePart("skiprot"), .. Locator.Object.SlowlyGetAllChildrenByNamePart("support")];

    public static Transform[] FindDirectChildren(Transform parent, string text) =>
        [.. parent.Children.Where(child => child.Object.Name.Contains(text, StringComparison.Ordinal))];
}
