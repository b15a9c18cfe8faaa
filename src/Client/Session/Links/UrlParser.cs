namespace QVX;

/// <summary>A link, taken apart. Names and values stay as they were written.</summary>
public sealed class UrlParser
{
    private readonly Dictionary<string, string> _params = [];

    public UrlParser(string url)
    {
        var parts = url.Split('?');
        Url = parts[0];
        if (parts is not [_, var query, ..]) return;
        foreach (var pair in query.Split('&'))
            if (pair.Split('=') is [var name, var value, ..] && !string.IsNullOrWhiteSpace(name) && !string.IsNullOrWhiteSpace(value)) _params[name] = value;
    }

    /// <summary>Without the query.</summary>
    public string Url { get; }

    /// <inheritdoc cref="GetValue"/>
    public string this[string key] => GetValue(key);

    /// <summary>Empty when the link has no such parameter.</summary>
    public string GetValue(string key) => _params.GetValueOrDefault(key, "");
}
