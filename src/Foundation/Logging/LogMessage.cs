namespace QVX.Cloud.Shared.Logger;

public enum LogKind { Error, Assert, Warning, Log, Exception, Debug }

/// <param name="Stack">Where it happened; empty for plain lines.</param>
public readonly record struct LogMessage(LogKind Kind, string Text, string Stack)
{
    /// <summary>Who logs.</summary>
    public string Module { get; init; } = "";

    /// <summary>What the caller attaches.</summary>
    public object? Context { get; init; }

    /// <summary>Of errors alone.</summary>
    public Exception? Exception { get; init; }

    public bool IsError => Kind is LogKind.Error or LogKind.Assert or LogKind.Exception;

    public string Line => $"[{Module}] {(Kind is LogKind.Log or LogKind.Debug ? "" : $"{Kind}: ")}{Text}";

    /// <summary>The line, and for errors the place below it.</summary>
    public override string ToString() => Stack is "" ? Line : $"{Line}\n{Stack}";
}
