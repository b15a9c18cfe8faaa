namespace QVX.BackEnd;

/// <summary>Turns a call down whose answer has no other way to say no. It is thrown before anything is changed.</summary>
public sealed class RefusedException(string message) : Exception(message);
