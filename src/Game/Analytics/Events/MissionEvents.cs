/*
 * Reports visits to the missions screen, completed missions and claimed rewards. The game's
 * mission events carry only a name, so Find looks up the mission in the game balance and Describe
 * turns it into attributes. The claim listener reuses both and adds the prizes.
 */
using Lanternfold.EventTracker;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;

namespace QVX;

public sealed class AnalyticsDailyMissionsOpened : AnalyticEvent
{
    /// <summary>
    /// Opened is raised for other screens too, hence the type check.
    /// </summary>
    public AnalyticsDailyMissionsOpened() => On<BaseScreen>(static handler => Screens.Opened += handler, static handler => Screens.Opened -= handler, screen =>
    {
        if (screen is MissionsScreen) Track(EventName);
    });

    public override string EventName => "daily_quests_screen_opened";
}

public sealed class AnalyticsQuestCompleted : AnalyticEvent
{
    public AnalyticsQuestCompleted() => On<string>(
        static handler => MissionsProcessor.MissionCompleted += handler, static handler => MissionsProcessor.MissionCompleted -= handler,
        name =>
        {
            if (Find(name) is { } mission) Track(EventName, Describe(mission));
        });

    public override string EventName => "quest_completed";

    /// <summary>
    /// Returns null when the name is unknown or no game context is loaded; the callers then send
    /// nothing. The name must match exactly, including case.
    /// </summary>
    internal static MissionBalance? Find(string name) => Array.Find(Services.User.GameContext?.GameBalance.Missions ?? [], mission => mission.Name == name);

    /// <summary>
    /// Lower case is made with the invariant culture, because a Turkish system would otherwise turn
    /// "I" into a dotless i and change the reported type.
    /// </summary>
    internal static EventAttributes Describe(MissionBalance mission) => new()
    {
        { "quest_type", mission.MissionType.ToString().ToLowerInvariant() },
        { "quest_id", mission.Name },
    };
}

public sealed class AnalyticsQuestRewardClaimed : AnalyticEvent
{
    public AnalyticsQuestRewardClaimed() => On<string>(
        static handler => MissionsProcessor.MissionRewardClaimed += handler, static handler => MissionsProcessor.MissionRewardClaimed -= handler,
        name =>
        {
            if (AnalyticsQuestCompleted.Find(name) is not { } mission) return;
            var attributes = AnalyticsQuestCompleted.Describe(mission);
            // The prizes come from the balance, not from the event: the mission's rewards, then
            // its progress reward, written as one text.
            attributes.Add("prize_list", new ItemArray([.. mission.Reward, mission.ProgressReward]).ToStringTrimmedAmount());
            Track(EventName, attributes);
        });

    public override string EventName => "quest_reward_claimed";
}
