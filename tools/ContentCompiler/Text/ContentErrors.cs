namespace QVX.Content;

/// <summary>A line of a content file.</summary>
public readonly record struct Place(string File, int Line)
{
    public override string ToString() => $"{File}({Line})";
}

/// <summary>A mistake in the content, in the form that editors and build logs jump to.</summary>
public sealed record ContentError(Place Place, string Message)
{
    public override string ToString() => $"{Place}: error: {Message}";
}

/// <summary>Collects mistakes, so that a designer sees all of them at once.</summary>
public sealed class ContentErrors
{
    private readonly List<ContentError> _all = [];

    public bool IsEmpty => _all.Count == 0;

    public IEnumerable<ContentError> All => _all.OrderBy(error => error.Place.File, StringComparer.Ordinal).ThenBy(error => error.Place.Line);

    public void Add(Place place, string message) => _all.Add(new ContentError(place, message));
}
