using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Remote.Calls;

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

    /// <summary>How the names begin that functions have in a cloud.</summary>
    private const string InCloud = "function:";

    /// <summary>Also under its name in a cloud, where only the entry point knows which of them does what.</summary>
    public static bool Answers(string function, object call) => function == For(call) || function.StartsWith(InCloud, StringComparison.Ordinal);

    /// <summary>The one function that answers such a record.</summary>
    public static string For(object call) => call switch
    {
        IAuthCall => Auth,
        IServicesCall => Services,
        AggregateCommandEnvelop or AggregateLoadQuery => Aggregate,
        _ => Server,
    };

    /// <summary>
    /// The record carries an id by which the back end knows it again. So it can be sent a second time when the
    /// connection broke: it is done once.
    /// </summary>
    public static bool KnowsAgain(object? call) =>
        call is AggregateCommandEnvelop or BeginLocalRaceCall or CallOffLocalRaceCall or ApplyLocalRaceResultCall
            or CreateShopOrderCall { ShopOrder.OrderId: not null };
}
