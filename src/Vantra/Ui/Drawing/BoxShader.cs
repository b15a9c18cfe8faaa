using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Creates shaders that draw a whole background (glow, fill, edge) at once. They are cached by style and size, so equal rows
/// share one and controls hold none.
/// </summary>
internal static class BoxShader
{
    private const int MostKept = 2048;

    // Units are canvas units from the middle of the box. The glow is a box blurred by a Gaussian, in closed form.
    private const string Source = """
        uniform float2 h;               // half the size
        uniform float r, t, k;          // corner radius, edge width, pixels in a unit
        uniform half4 c0, c1, c2;       // fill, premultiplied
        uniform float mid, across;
        uniform half4 e0, e1;           // edge at the top, and below the corner
        uniform half4 g;                // glow
        uniform float s, dy;

        float n(float x) {              // error function
            float a = abs(x), u = 1 + a*(.278393 + a*(.230389 + a*(.000972 + a*.078108)));
            return sign(x)*(1 - 1/(u*u*u*u));
        }

        half4 main(float2 p) {
            float2 q = abs(p) - h + r;
            float d = length(max(q, 0)) + min(max(q.x, q.y), 0) - r;
            float y = (across > 0 ? p.x/h.x : p.y/h.y)*.5 + .5;
            float z = .70710678/max(s, .01);
            half o = half(saturate(.5 - d*k)), i = half(saturate(.5 - (d + t)*k));
            half4 f = y < mid ? mix(c0, c1, half(y/mid)) : mix(c1, c2, half((y - mid)/(1 - mid)));
            half4 w = mix(e0, e1, half(saturate((p.y + h.y)/r)))*(t > 0 ? 1 - i : 0);
            float2 a = p + h - float2(0, dy), b = a - 2*h;
            half4 c = (f*(1 - w.a) + w)*o;
            return GLOWS ? c + g*half(.25*(n(a.x*z) - n(b.x*z))*(n(a.y*z) - n(b.y*z)))*(1 - o) : c;
        }
        """;

    /// <summary>Two variants, since the glow is most of the work and most boxes have none.</summary>
    private static readonly SKRuntimeEffect Plain = Compile(glows: false), Glowing = Compile(glows: true);

    [ThreadStatic] private static Dictionary<Key, SKShader>? _kept;

    private static Dictionary<Key, SKShader> Kept => _kept ??= [];

    /// <summary>Compares styles by reference: comparing all their colours would cost more than drawing.</summary>
    private readonly struct Key(BoxStyle style, float width, float height, float scale) : IEquatable<Key>
    {
        private readonly BoxStyle _style = style;
        private readonly (float, float, float) _size = (width, height, scale);

        public bool Equals(Key other) => ReferenceEquals(_style, other._style) && _size == other._size;
        public override bool Equals(object? obj) => obj is Key other && Equals(other);
        public override int GetHashCode() => HashCode.Combine(RuntimeHelpers.GetHashCode(_style), _size);
    }

    /// <param name="scale">Window pixels per canvas unit.</param>
    public static SKShader Get(BoxStyle style, float width, float height, float scale)
    {
        var key = new Key(style, width, height, scale);
        if (Kept.TryGetValue(key, out var shader)) return shader;
        if (Kept.Count >= MostKept) Clear();
        shader = Make(style, width, height, scale);
        Kept.Add(key, shader);
        return shader;
    }

    /// <summary>Returns how far a glow is drawn outside its box.</summary>
    public static float Reach(BoxStyle style) =>
        style.Glow.A > 0 ? 3 * Deviation(style) + MathF.Abs(style.GlowDrop) : 1;

    private static float Deviation(BoxStyle style) => style.GlowSize / 2;

    private static void Clear()
    {
        foreach (var shader in Kept.Values) shader.Dispose();
        Kept.Clear();
    }

    private static SKShader Make(BoxStyle style, float width, float height, float scale)
    {
        // Edges are whole pixels wide. Where rounding makes them wider, their colour gets weaker.
        var edge = style.Edge * scale;
        var pixels = edge == 0 ? 0 : MathF.Max(1, MathF.Floor(edge + .5f));
        var strength = edge == 0 ? 0 : MathF.Min(1, edge / pixels);
        var effect = style.Glow.A > 0 ? Glowing : Plain;
        using var uniforms = new SKRuntimeEffectUniforms(effect)
        {
            ["h"] = new[] { width / 2, height / 2 },
            ["r"] = MathF.Max(style.Radius, .01f), // the shader divides by it
            ["t"] = pixels / scale,
            ["k"] = scale,
            ["c0"] = Premultiplied(style.Top),
            ["c1"] = Premultiplied(style.Middle),
            ["c2"] = Premultiplied(style.Bottom),
            ["mid"] = style.MiddleAt,
            ["across"] = style.RunsAcross ? 1f : 0f,
            ["e0"] = Premultiplied(style.EdgeTop, strength),
            ["e1"] = Premultiplied(style.EdgeBottom, strength),
            ["g"] = Premultiplied(style.Glow),
            ["s"] = Deviation(style),
            ["dy"] = style.GlowDrop,
        };
        return effect.ToShader(uniforms);
    }

    private static SKRuntimeEffect Compile(bool glows) =>
        SKRuntimeEffect.CreateShader(Source.Replace("GLOWS", glows ? "true" : "false"), out var errors) ?? throw new InvalidOperationException(errors);

    private static float[] Premultiplied(Color color, float strength = 1)
    {
        var alpha = color.A * strength;
        return [color.R * alpha, color.G * alpha, color.B * alpha, alpha];
    }
}
