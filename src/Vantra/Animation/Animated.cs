using System.Collections.Concurrent;
using Vantra.Ui;

namespace Vantra;

/// <summary>The properties of the engine's own objects that clips move.</summary>
public static class Animated
{
    private static readonly ConcurrentDictionary<PropertyId, AnimatedProperty> MaterialFloats = new();

    public static readonly AnimatedProperty
        Active = AnimatedProperty.Flag<SceneObject>("Active", o => o.ActiveSelf, (o, on) => o.SetActive(on)),

        PositionX = AnimatedProperty.Of<Transform>("Position.X", t => t.LocalPosition.X, (t, v) => t.SetLocalXPos(v)),
        PositionY = AnimatedProperty.Of<Transform>("Position.Y", t => t.LocalPosition.Y, (t, v) => t.SetLocalYPos(v)),
        PositionZ = AnimatedProperty.Of<Transform>("Position.Z", t => t.LocalPosition.Z, (t, v) => t.SetLocalZPos(v)),

        // Angles are written together with what the other two read back as: between clips that turn about more than
        // one axis at once, animate the object of each axis instead.
        AngleX = AnimatedProperty.Of<Transform>("Angle.X", t => t.LocalEulerAngles.X, (t, v) => t.LocalEulerAngles = t.LocalEulerAngles with { X = v }),
        AngleY = AnimatedProperty.Of<Transform>("Angle.Y", t => t.LocalEulerAngles.Y, (t, v) => t.LocalEulerAngles = t.LocalEulerAngles with { Y = v }),
        AngleZ = AnimatedProperty.Of<Transform>("Angle.Z", t => t.LocalEulerAngles.Z, (t, v) => t.LocalEulerAngles = t.LocalEulerAngles with { Z = v }),

        // All three axes alike.
        Scale = AnimatedProperty.Of<Transform>("Scale", t => t.LocalScale.X, (t, v) => t.LocalScale = new(v)),
        ScaleX = AnimatedProperty.Of<Transform>("Scale.X", t => t.LocalScale.X, (t, v) => t.SetLocalXScale(v)),
        ScaleY = AnimatedProperty.Of<Transform>("Scale.Y", t => t.LocalScale.Y, (t, v) => t.SetLocalYScale(v)),
        ScaleZ = AnimatedProperty.Of<Transform>("Scale.Z", t => t.LocalScale.Z, (t, v) => t.SetLocalZScale(v)),

        // Of an interface object, in canvas units.
        X = AnimatedProperty.Of<RectTransform>("X", r => r.AnchoredPosition.X, (r, v) => r.AnchoredPosition = r.AnchoredPosition with { X = v }),
        Y = AnimatedProperty.Of<RectTransform>("Y", r => r.AnchoredPosition.Y, (r, v) => r.AnchoredPosition = r.AnchoredPosition with { Y = v }),

        // How far it stands from its own place: right and up are positive.
        ShiftX = X with { Name = "ShiftX", IsRelative = true },
        ShiftY = Y with { Name = "ShiftY", IsRelative = true },

        Width = AnimatedProperty.Of<RectTransform>("Width", r => r.SizeDelta.X, (r, v) => r.SizeDelta = r.SizeDelta with { X = v }),
        Height = AnimatedProperty.Of<RectTransform>("Height", r => r.SizeDelta.Y, (r, v) => r.SizeDelta = r.SizeDelta with { Y = v }),
        PivotX = AnimatedProperty.Of<RectTransform>("Pivot.X", r => r.Pivot.X, (r, v) => r.Pivot = r.Pivot with { X = v }),
        PivotY = AnimatedProperty.Of<RectTransform>("Pivot.Y", r => r.Pivot.Y, (r, v) => r.Pivot = r.Pivot with { Y = v }),

        Opacity = AnimatedProperty.Of<UiGroup>("Opacity", g => g.Opacity, (g, v) => g.Opacity = v),
        Interactable = AnimatedProperty.Flag<UiGroup>("Interactable", g => g.IsInteractable, (g, on) => g.IsInteractable = on),
        CatchesPointer = AnimatedProperty.Flag<UiGroup>("CatchesPointer", g => g.CatchesPointer, (g, on) => g.CatchesPointer = on),

        FillAmount = AnimatedProperty.Of<Image>("FillAmount", i => i.FillAmount, (i, v) => i.FillAmount = v),
        Progress = AnimatedProperty.Of<ProgressBar>("Value", b => b.Value, (b, v) => b.Value = v),
        SliderValue = AnimatedProperty.Of<Slider>("Value", s => s.Value, (s, v) => s.Value = v),
        LightIntensity = AnimatedProperty.Of<DirectionalLight>("Intensity", l => l.Intensity, (l, v) => l.Intensity = v);

    /// <summary>Red, green, blue and alpha of a text, image or other graphic.</summary>
    public static readonly IReadOnlyList<AnimatedProperty> Color = AnimatedProperty.Color<Graphic>("Color", g => g.Color, (g, v) => g.Color = v);

    /// <summary>Whether a component of a type is enabled.</summary>
    public static AnimatedProperty Enabled<T>() where T : Component => EnabledOf<T>.Property;

    /// <summary>A number of a material, for this object's renderer alone.</summary>
    public static AnimatedProperty MaterialFloat(PropertyId id) => MaterialFloats.GetOrAdd(id, static id =>
        AnimatedProperty.Of<MeshRenderer>(id.ToString()!, r => r.Values.GetFloat(id), (r, v) => r.Values.Set(id, v)));

    /// <summary>Which of some pictures an image shows; the curve gives their numbers. Keep the result: it is the pictures' identity.</summary>
    public static AnimatedProperty Sprite(params Sprite[] pictures) =>
        AnimatedProperty.Of<Image>("Sprite", i => Array.IndexOf(pictures, i.Sprite),
            (i, v) => i.Sprite = (int)v is >= 0 and var n && n < pictures.Length ? pictures[n] : i.Sprite) with
        { IsStepped = true };

    private static class EnabledOf<T> where T : Component
    {
        public static readonly AnimatedProperty Property = AnimatedProperty.Flag<T>("Enabled", c => c.Enabled, (c, on) => c.Enabled = on);
    }
}
