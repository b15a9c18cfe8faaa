using Vantra.Ui;

namespace QVX.UI;

/// <summary>Texts by their key.</summary>
public static class LocalizationExtensions
{
    /// <summary>The only table that the game reads.</summary>
    public const string TableCollection = Locales.TableName;

    /// <summary>In the chosen language now; a key without an entry is the text itself.</summary>
    public static string Localize(this string key, params ReadOnlySpan<object?> arguments) => Locales.Localize(key, arguments);

    /// <summary>
    /// Binds a label to a key, so that it follows the language. Empty for no text; a label without a
    /// <see cref="Localized"/> beside it is left alone.
    /// </summary>
    public static void Localize(this Label? label, string? key, params object?[] arguments) => label?.Get<Localized>()?.Set(key, arguments);
}
