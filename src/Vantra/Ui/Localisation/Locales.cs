using System.Globalization;

namespace Vantra.Ui;

/// <summary>The languages of the game, the selected one, and its texts.</summary>
public static class Locales
{
    /// <summary>The string table of all texts.</summary>
    public const string TableName = "UploadedLocales";

    /// <summary>Settings store the index in this list, so its order must never change.</summary>
    public static readonly IReadOnlyList<Locale> All =
    [
        new("en", "English", CultureInfo.GetCultureInfo("en-GB")),
        new("es", "Español", CultureInfo.GetCultureInfo("es-ES")),
        new("zh", "简体中文", CultureInfo.GetCultureInfo("zh-Hans")),
        new("ko", "한국어", CultureInfo.GetCultureInfo("ko-KR")),
        new("ja", "日本語", CultureInfo.GetCultureInfo("ja-JP")),
        new("de", "Deutsch", CultureInfo.GetCultureInfo("de-DE")),
        new("pt-BR", "Português (Brasil)", CultureInfo.GetCultureInfo("pt-BR")),
        new("it", "Italiano", CultureInfo.GetCultureInfo("it-IT")),
        new("fr", "Français", CultureInfo.GetCultureInfo("fr-FR")),
    ];

    /// <summary>
    /// The language of the interface; dates and numbers follow it. Until the player selects one, it is the desktop's,
    /// or else the first of the list.
    /// </summary>
    public static Locale Selected
    {
        get => State.Selected;
        set
        {
            if (State.Selected == value) return;
            State.Select(value);
            State.Changed?.Invoke();
        }
    }

    /// <summary>Raised when another language was selected. Bound texts are updated automatically.</summary>
    public static event Action? Changed
    {
        add => State.Changed += value;
        remove => State.Changed -= value;
    }

    /// <summary>Sets the folder with the texts. Each language is read when its first text is needed.</summary>
    /// <param name="folder">Holds one folder per language, named like its code: <c>pt-BR</c>.</param>
    public static void Load(string folder)
    {
        State.Read = locale => Read(folder, locale);
        State.Changed?.Invoke();
    }

    /// <summary>Returns a text in the selected language, or else in the first of the list. A key without an entry is returned as it is.</summary>
    public static string Localize(string key) => State.Find(Selected, key) ?? State.Find(All[0], key) ?? key;

    /// <summary>Whether there is a text with that key, in the selected language or in the first of the list.</summary>
    public static bool Has(string key) => (State.Find(Selected, key) ?? State.Find(All[0], key)) is not null;

    /// <summary>
    /// Returns a text with arguments in place of {0}, {1} and so on. An argument may contain such placeholders
    /// itself, and then so does the result.
    /// </summary>
    public static string Localize(string key, params ReadOnlySpan<object?> arguments)
    {
        var text = Localize(key);
        if (arguments.IsEmpty) return text;
        try
        {
            text = string.Format(Selected.Culture, text, arguments);
            // A sentence of the game runs from left to right, also if it begins with a Hebrew or Arabic name.
            return BidirectionalText.MayNeedOrder(text) ? BidirectionalText.LeftMark + text : text;
        }
        catch (FormatException)
        {
            Log.Error($"{Selected.Code}: \"{key}\" = \"{text}\" does not fit {arguments.Length} arguments.");
            return text;
        }
    }

    private static StringTable Read(string folder, Locale locale)
    {
        var texts = Path.Combine(folder, locale.Code);
        if (Directory.Exists(texts)) return StringTable.Read(texts);
        Log.Error($"The folder with texts does not exist: {texts}");
        return new();
    }

    private static LocaleState State => GameLoop.Current.Part<LocaleState>();
}

internal sealed class LocaleState
{
    private readonly Dictionary<string, StringTable> _tables = [];

    public LocaleState()
    {
        var desktop = CultureInfo.CurrentUICulture;
        Select(Locales.All.FirstOrDefault(locale => locale.Culture.TwoLetterISOLanguageName == desktop.TwoLetterISOLanguageName) ??
               Locales.All[0]);
    }

    public Locale Selected { get; private set; } = null!;
    public Func<Locale, StringTable>? Read
    {
        private get;
        set
        {
            field = value;
            _tables.Clear();
        }
    }

    public Action? Changed { get; set; }

    public string? Find(Locale locale, string key)
    {
        if (!_tables.TryGetValue(locale.Code, out var table) && Read is not null) _tables.Add(locale.Code, table = Read(locale));
        return table?.Find(key);
    }

    public void Select(Locale locale)
    {
        Selected = locale;
        var culture = GameLoop.Current.Culture;
        (culture.NumberFormat, culture.DateTimeFormat) = (locale.Culture.NumberFormat, locale.Culture.DateTimeFormat);
        Fonts.Language = locale.Culture.Name;
    }
}
