using System.Globalization;

namespace Vantra.Ui;

/// <summary>A language of the interface.</summary>
/// <param name="Code">As stored and named in files: <c>pt-BR</c>.</param>
/// <param name="NativeName">As its speakers write it.</param>
/// <param name="Culture">How dates and numbers are written; also tells fonts which shapes signs take.</param>
public sealed record Locale(string Code, string NativeName, CultureInfo Culture);
