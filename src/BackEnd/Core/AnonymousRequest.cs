using QVX.Cloud.Shared;

namespace QVX.BackEnd;

/// <summary>A request that needs no signed-in player.</summary>
public sealed class AnonymousRequest
{
    internal AnonymousRequest(BackEndCore core, CallContext context) => (Core, Context) = (core, context);

    public BackEndCore Core { get; }

    /// <summary>Its player id is what the caller claims, unverified.</summary>
    public CallContext Context { get; }
}
