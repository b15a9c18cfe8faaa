using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Workshop.Call;

namespace QVX.Cloud.Shared;

/// <summary>The functions of a back end, by the names that every link knows.</summary>
public static class BackEndFunction
{
    public const string Server = "server";
    public const string Auth = "auth";

    /// <summary>The chat.</summary>
    public const string Services = "services";

    /// <summary>Takes commands, and gives out whole states.</summary>
    public const string Aggregate = "aggregate";

    /// <summary>The prefix of function names in a cloud.</summary>
    private const string CloudPrefix = "function:";

    /// <summary>Whether a function answers a call. Accepts any name in a cloud, since only the entry point knows which function has which name.</summary>
    public static bool Answers(string function, object call) => function == For(call) || function.StartsWith(CloudPrefix, StringComparison.Ordinal);

    /// <summary>Returns the function that answers a call.</summary>
    public static string For(object call) => call switch
    {
        IAuthCall => Auth,
        IServicesCall => Services,
        AggregateCommandEnvelop or AggregateLoadQuery => Aggregate,
        _ => Server,
    };

    /// <summary>
    /// Whether a call is idempotent, so it can be sent again after a broken connection: a query, or a change that the back end recognises
    /// by an id in the call, the open race or the account, or that has no effect the second time.
    /// </summary>
    public static bool IsIdempotent(object? call) =>
        call is not INonIdempotentCall or LogoutOrvaneAccountCall or EraseNftWorkshopCall or CreateShopOrderCall { ShopOrder.OrderId: not null }
            or StartLocalRaceCall { RaceDetails.RaceId.Length: > 0 };
}
