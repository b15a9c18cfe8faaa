namespace QVX;

/// <summary>Splits a link into its address and parameters. Names and values are not decoded.</summary>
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

    /// <summary>Returns the value of a parameter; empty when the link has none of that name.</summary>
    public string GetValue(string key) => _params.GetValueOrDefault(key, "");
}
