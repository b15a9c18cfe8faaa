namespace QVX.UI.Language;

/// <summary>Languages by their place among all that the game knows, as the settings store them.</summary>
public sealed class LanguageWidgetModel
{
    /// <summary>In force; it comes back when the player leaves without a choice.</summary>
    public int DefaultLanguage { get; set; }

    /// <summary>The one that is shown now.</summary>
    public int CurrentLanguage { get; set; }

    /// <summary>Each in its own words.</summary>
    public List<string> Languages { get; } = [];

    /// <summary>For each of <see cref="Languages"/> its place among all.</summary>
    public List<int> IndexLanguage { get; } = [];
}
