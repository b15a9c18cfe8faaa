using Vantra.Ui;

namespace Vantra;

/// <summary>The properties of the engine's own objects that clips can animate.</summary>
public static class Animated
{
    public static readonly AnimatedProperty
        Active = AnimatedProperty.Flag<SceneObject>("Active", o => o.ActiveSelf, (o, on) => o.SetActive(on)),

        PositionX = AnimatedProperty.Of<Transform>("Position.X", t => t.LocalPosition.X, (t, v) => t.SetLocalXPos(v)),
        PositionY = AnimatedProperty.Of<Transform>("Position.Y", t => t.LocalPosition.Y, (t, v) => t.SetLocalYPos(v)),
        PositionZ = AnimatedProperty.Of<Transform>("Position.Z", t => t.LocalPosition.Z, (t, v) => t.SetLocalZPos(v)),

        // All three axes together.
        Scale = AnimatedProperty.Of<Transform>("Scale", t => t.LocalScale.X, (t, v) => t.LocalScale = new(v)),
        ScaleX = AnimatedProperty.Of<Transform>("Scale.X", t => t.LocalScale.X, (t, v) => t.SetLocalXScale(v)),

        // Of an interface object, in canvas units.
        X = AnimatedProperty.Of<RectTransform>("X", r => r.AnchoredPosition.X, (r, v) => r.AnchoredPosition = r.AnchoredPosition with { X = v }),
        Y = AnimatedProperty.Of<RectTransform>("Y", r => r.AnchoredPosition.Y, (r, v) => r.AnchoredPosition = r.AnchoredPosition with { Y = v }),

        // Distance from the object's own position: right and up are positive.
        ShiftX = X with { Name = "ShiftX", IsRelative = true },
        ShiftY = Y with { Name = "ShiftY", IsRelative = true },

        Opacity = AnimatedProperty.Of<UiGroup>("Opacity", g => g.Opacity, (g, v) => g.Opacity = v);
}
