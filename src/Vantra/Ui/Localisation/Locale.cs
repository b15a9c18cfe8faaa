using System.Globalization;

namespace Vantra.Ui;

/// <summary>A language of the interface.</summary>
/// <param name="Code">As stored and named in files: <c>pt-BR</c>.</param>
/// <param name="NativeName">As its speakers write it.</param>
/// <param name="Culture">Determines how dates and numbers are written, and which regional shapes fonts use for characters.</param>
public sealed record Locale(string Code, string NativeName, CultureInfo Culture);
