namespace QVX.Cloud.Shared.Logger;

public enum LogKind { Error, Assert, Warning, Log, Exception, Debug }

/// <param name="Stack">The stack trace; empty for messages that are not errors.</param>
public readonly record struct LogMessage(LogKind Kind, string Text, string Stack)
{
    /// <summary>The file or type that logs.</summary>
    public string Module { get; init; } = "";

    /// <summary>Extra properties attached by the caller.</summary>
    public object? Context { get; init; }

    /// <summary>Set for errors only.</summary>
    public Exception? Exception { get; init; }

    public bool IsError => Kind is LogKind.Error or LogKind.Assert or LogKind.Exception;

    public string Line => $"[{Module}] {(Kind is LogKind.Log or LogKind.Debug ? "" : $"{Kind}: ")}{Text}";

    /// <summary>Returns the line, for errors followed by the stack trace.</summary>
    public override string ToString() => Stack is "" ? Line : $"{Line}\n{Stack}";
}
