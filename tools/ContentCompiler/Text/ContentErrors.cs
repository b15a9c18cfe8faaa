namespace QVX.Content;

/// <summary>A line of a content file.</summary>
public readonly record struct Place(string File, int Line)
{
    public override string ToString() => $"{File}({Line})";
}

/// <summary>An error in the content, in the format that editors and build logs link to.</summary>
/// <param name="Subject">The record, with its column if there is one; empty if the error belongs to no record.</param>
public sealed record ContentError(Place Place, string Subject, string Message)
{
    public override string ToString() => $"{Place}: error: {(Subject.Length == 0 ? "" : Subject + ": ")}{Message}";
}

/// <summary>Collects mistakes, so that a designer sees all of them at once.</summary>
public sealed class ContentErrors
{
    private readonly List<ContentError> _all = [];

    public bool IsEmpty => _all.Count == 0;

    /// <summary>All errors. The same error in several records is listed once, for the first of them.</summary>
    public IEnumerable<ContentError> All =>
        from error in _all.Distinct().OrderBy(error => error.Place.File, StringComparer.Ordinal).ThenBy(error => error.Place.Line)
        group error by error.Message into same
        let others = same.Count() - 1
        select others == 0 ? same.First() : same.First() with { Message = $"{same.Key} ({others} more like this)" };

    public void Add(Place place, string message) => Add(place, "", message);

    public void Add(Place place, string subject, string message) => _all.Add(new ContentError(place, subject, message));
}
