using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;

namespace QVX.Tests.State;

public class EnvelopeTests
{
    [Fact]
    public void EveryCommandHasAUniqueId()
    {
        AggregateCommandEnvelop first = new("ann", new PlayerResetTutorialCommand()), second = new("ann", new PlayerResetTutorialCommand());
        Assert.NotEqual(first.CommandId, second.CommandId);

        var sent = Serializer.DeserializeFromJson<AggregateCommandEnvelop>(Serializer.SerializeToJson(first))!;
        Assert.Equal((first.CommandId, first.Timestamp, first.ToString()), (sent.CommandId, sent.Timestamp, sent.ToString()));
    }

    [Fact]
    public void AFailureIncludesAllItsCauses()
    {
        var failure = CommandExecutionResult.Failure(new Exception("outer", new Exception("inner")));
        Assert.Equal((false, $"outer{Environment.NewLine}inner{Environment.NewLine}"), (failure.IsSuccess, failure.Error));
    }

    [Fact]
    public void ABatchWithoutListsIsEmpty()
    {
        var batch = Serializer.DeserializeFromJson<CommandBatch>("{}")!;
        Assert.Empty(batch.Commands);
        Assert.Empty(batch.BalanceUrls);
    }

    /// <summary>The type of the aggregate is part of the query's type name.</summary>
    [Fact]
    public void AQueryIncludesTheTypeOfItsAggregate()
    {
        var json = Serializer.SerializeToJson(new AggregateLoadQuery<GameAggregate> { AggregateAddress = "ann" });
        Assert.Equal("ann", Assert.IsType<AggregateLoadQuery<GameAggregate>>(Serializer.DeserializeFromJson<AggregateLoadQuery>(json)).AggregateAddress);
    }
}
