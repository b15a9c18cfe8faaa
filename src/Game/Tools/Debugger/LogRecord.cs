namespace YKDebugger.CodeBase;

/// <param name="Type">Error, Assert, Warning, Log or Exception.</param>
/// <param name="TimeStamp">When it was logged, in local time.</param>
/// <param name="Count">How many of the kept records say the same, with this one.</param>
public sealed record LogRecord(string Id, string Type, string TimeStamp, string Message, string StackTrace, int Count);
