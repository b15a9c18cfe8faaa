namespace QVX.UI;

/// <summary>Formats a part of a whole, such as 3/8, with the whole smaller and dimmer.</summary>
internal static class FractionText
{
    /// <param name="whole">With the slash: "/8".</param>
    public static string Format(object part, string whole) => $"{part}<color=second><size=70%>{whole}</size></color>";
}
