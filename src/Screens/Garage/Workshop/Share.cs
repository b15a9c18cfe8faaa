namespace QVX.UI;

/// <summary>How much there is of how much: the whole is smaller and quieter.</summary>
internal static class Share
{
    /// <param name="whole">With its stroke: "/8".</param>
    public static string Format(object part, string whole) => $"{part}<color=second><size=70%>{whole}</size></color>";
}
