using System.Text;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.Stakes;
using QVX.SerializationData.Leaderboard;

namespace QVX.Cloud.Shared.Remote.Calls
{
    public sealed record GetLeaderboardCall(string? LeaderboardName, int SeasonNumber) : BaseCallData, ICall<GetLeaderboardCallResult>
    {
        public GetLeaderboardCall() : this(null, 0) { }
    }

    public sealed record GetLeaderboardCallResult(List<LeaderboardItem>? Items) : BaseCallData
    {
        public GetLeaderboardCallResult() : this((List<LeaderboardItem>?)null) { }
    }

    /// <summary>Asks for the player's own row.</summary>
    public sealed record GetLeaderboardRankCall(string? LeaderboardName, int SeasonNumber) : BaseCallData, ICall<GetLeaderboardRankCallResult>
    {
        public GetLeaderboardRankCall() : this(null, 0) { }
    }

    public sealed record GetLeaderboardRankCallResult(LeaderboardItem? Item) : BaseCallData
    {
        public GetLeaderboardRankCallResult() : this((LeaderboardItem?)null) { }
    }

    [Record]
    public sealed record GetLeaderboardRewardsCall(string? LeaderboardName) : ICall<GetLeaderboardRewardsCallResult>
    {
        public GetLeaderboardRewardsCall() : this((string?)null) { }
    }

    [Record]
    public sealed record GetLeaderboardRewardsCallResult(List<LeaderboardRewardsBalance>? Rewards)
    {
        public GetLeaderboardRewardsCallResult() : this((List<LeaderboardRewardsBalance>?)null) { }
    }
}

namespace QVX.Cloud.Shared.Calls
{
    [Record]
    public sealed record GetLeaderboardNextSeasonStartCall : ICall<GetLeaderboardNextSeasonStartCallResult>;

    /// <summary>When the next season starts.</summary>
    [Record]
    public sealed record GetLeaderboardNextSeasonStartCallResult
    {
        /// <summary>The schedule, in the scheduler's own format.</summary>
        public string? Expression { get; set; }

        /// <summary>Only after a success.</summary>
        public DateTimeOffset? NextRunDate { get; set; }

        public bool IsSuccess { get; set; }
        public string? Error { get; set; }

        /// <summary>The number of the current season; 0 if the back end does not send it.</summary>
        public int SeasonNumber { get; set; }

        public static GetLeaderboardNextSeasonStartCallResult Success(string expression, DateTimeOffset? nextRunDate) =>
            new() { Expression = expression, NextRunDate = nextRunDate, IsSuccess = true };

        public static GetLeaderboardNextSeasonStartCallResult Failure(string message) => new() { Error = message };

        /// <summary>Describes an error with all its inner exceptions, outermost first, and the outermost stack trace.</summary>
        public static GetLeaderboardNextSeasonStartCallResult Failure(Exception exception)
        {
            var error = new StringBuilder();
            for (var cause = exception; cause is not null; cause = cause.InnerException) error.AppendLine(cause.Message);
            return Failure(error.AppendLine("at:").AppendLine(exception.StackTrace).ToString());
        }
    }

    public sealed record TryClaimPreviousSeasonLeaderboardRewardCall(string? PlayerId, string? LeaderboardName)
        : Remote.Calls.BaseCallData, ICall<TryClaimPreviousSeasonLeaderboardRewardCallResult>;

    public sealed record TryClaimPreviousSeasonLeaderboardRewardCallResult : Remote.Calls.BaseCallData;
}
