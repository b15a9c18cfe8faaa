using QVX.Cloud.Shared;

namespace QVX.BackEnd;

/// <summary>Turns a call down whose answer has no other way to say no. It is thrown before anything is changed.</summary>
public class RefusedException(string message) : Exception(message)
{
    /// <summary>What the caller can tell the refusal by.</summary>
    public virtual string Reason => nameof(RefusedException);
}

/// <summary>The caller may sign in and ask again: a back end that has begun anew knows nobody yet.</summary>
public sealed class SignedOutException() : RefusedException("The caller has not signed in as this player.")
{
    public override string Reason => FunctionAnswer.SignedOut;
}
