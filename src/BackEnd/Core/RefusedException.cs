using QVX.Cloud.Shared;

namespace QVX.BackEnd;

/// <summary>Refuses a call whose result cannot express a refusal. Thrown before anything is changed.</summary>
public class RefusedException(string message) : Exception(message)
{
    /// <summary>Identifies the kind of refusal to the caller.</summary>
    public virtual string Reason => nameof(RefusedException);
}

/// <summary>The caller must sign in and may then retry, for example after the back end was restarted.</summary>
public sealed class SignedOutException() : RefusedException("The caller has not signed in as this player.")
{
    public override string Reason => FunctionAnswer.SignedOut;
}
