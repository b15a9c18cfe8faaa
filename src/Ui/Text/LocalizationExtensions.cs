using Vantra.Ui;

namespace QVX.UI;

/// <summary>Looks up texts by localization key.</summary>
public static class LocalizationExtensions
{
    /// <summary>The only table that the game reads.</summary>
    public const string TableCollection = Locales.TableName;

    /// <summary>Returns the text in the current language. A key without an entry is returned as it is.</summary>
    public static string Localize(this string key, params ReadOnlySpan<object?> arguments) => Locales.Localize(key, arguments);

    /// <summary>
    /// Binds a label to a key, so that it follows language changes. Empty clears the text. Does nothing for a label without a
    /// <see cref="Localized"/> on its object.
    /// </summary>
    public static void Localize(this Label? label, string? key, params object?[] arguments) => label?.Get<Localized>()?.Set(key, arguments);
}
