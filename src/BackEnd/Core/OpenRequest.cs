using QVX.Cloud.Shared;

namespace QVX.BackEnd;

/// <summary>A request that belongs to no player.</summary>
public sealed class OpenRequest
{
    internal OpenRequest(BackEndCore core, CallContext context) => (Core, Context) = (core, context);

    public BackEndCore Core { get; }

    /// <summary>Its player is as the caller says.</summary>
    public CallContext Context { get; }
}
