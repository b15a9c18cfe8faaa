/*
 * Applies the outcome of a finished race to the player's car, inventory and random generator.
 * Check finds the race mode, the player's entries and the car, then works out wear, reward and
 * locked reward and keeps them in fields without changing the player's state. Execute only applies
 * those fields, so it needs a successful Check first. All random values come from one cloned
 * generator, which makes the order of the draws part of the result: wear, base reward, mode
 * reward, locked reward.
 */
using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>
/// Settles a race: wear, mileage and rewards. The check draws them from a copy of the player's random generator, so it can be
/// repeated any number of times, for example by a screen that only shows them. The execution then advances the generator.
/// </summary>
public sealed class InboxRaceEndCommand(RaceDetails raceDetails, bool playerIsClubMember, string? id, string? sender) : InboxCommand(id, sender)
{
    private CarStateObject _car = null!;
    private ItemArray _reward = [];
    /// <summary>
    /// The clone that Check draws from. The reward generator shares it, so its final position
    /// covers the wear and the rewards together.
    /// </summary>
    private Rand _draws = null!;
    private RewardGenerator _generator = null!;

    [JsonProperty] public RaceDetails RaceDetails { get; set; } = raceDetails;
    [JsonProperty] public bool PlayerIsClubMember { get; set; } = playerIsClubMember;

    /// <summary>The wear caused by the race, in units.</summary>
    public int DurabilityDecrease { get; private set; }

    /// <summary>The reward that a tokenised car would have earned in addition. It is shown, but not granted.</summary>
    public ItemArray LockedReward { get; private set; } = [];

    /// <summary>
    /// Needs a successful Check, because the car is null until then.
    /// </summary>
    public CarState CarState => _car.State;

    public ItemArray GetRewards(GameBalance gameBalance) => _reward.GetResolvedCopy(gameBalance);

    /// <summary>
    /// The sign covers the serialized race details, so a different result under the same id gives a
    /// different sign.
    /// </summary>
    protected override string CalculateSign() => Id + CalculateSerializedHash(RaceDetails);

    protected override bool Check()
    {
        Log.Debug($"RACE_END_CHECK: Checking Race End, PlayerId: {Context.PlayerId}, CarsIds: {string.Join(',', Context.PlayerContext.CarsIds)}, "
            + $"RaceResult: {JsonConvert.SerializeObject(RaceDetails)}");
        // The mode comes from the balance record with this name, and its Mode decides the reward;
        // the RaceMode inside the details isn't read.
        if (Array.Find(Context.GameBalance.RaceModes, mode => mode.Name == RaceDetails.RaceBalanceName) is not { } raceMode)
        {
            Log.Debug("RACE_END_CHECK: Check failed. _raceMode is null");
            return false;
        }

        // The player must be in both lists: this one names the car that was raced, the result
        // holds the shifts and the start. A missing list counts as a missing player and fails the
        // check.
        var player = RaceDetails.Players?.Find(details => details.PlayerId == Context.PlayerId);
        var result = RaceDetails.RaceResult?.PlayerDetails?.Find(details => details.PlayerId == Context.PlayerId);
        if (player is null || result is null || Context.PlayerContext.FindCarObjectById(player.CarObjectId) is not { } car)
        {
            Log.Debug("RACE_END_CHECK: Check failed. Can't get player data");
            return false;
        }

        // Must be set before the calculations below, which reach the car through CarState.
        _car = car;
        // A fresh clone for each check gives the same draws again while the player's generator
        // stands still.
        _draws = Context.Rand.Clone();
        _generator = new RewardGenerator(_draws);
        DurabilityDecrease = CalculateDurabilityDecrease(result);
        var isWinner = RaceDetails.RaceResult!.Winner == Context.PlayerId;
        _reward = CalculateReward(raceMode, isWinner);
        // Drawn last, so that it can't shift the values of the granted reward. Its draws still
        // count towards the position that Execute copies.
        LockedReward = raceMode.Mode == RaceMode.PvP && !CarState.IsTokenized ? GetNftCarReward(isWinner) : [];
        return true;
    }

    protected override void Execute()
    {
        // Moves the player's generator to where the check's clone stopped. Without this, the next
        // race would repeat the same draws.
        Context.Rand.Reset(_draws.State, _draws.Sequence);
        CarState.DurabilityState.Wear(DurabilityDecrease);
        CarState.CarStatistics.Mileage++;
        if (!_reward.IsEmpty())
        {
            Log.Debug($"Add race end reward: {_reward}");
            Context.Inventory.AddItems(_reward, ItemSourceType.RaceReward, Sender ?? "");
        }
        MarkDirty(_car);
    }

    /// <summary>Calculates the wear. A good start and perfect shifts reduce it.</summary>
    private int CalculateDurabilityDecrease(PlayerRaceResultDetails result)
    {
        // For example, a drawn wear of 10, a green start worth 3 and 3 perfect shifts out of 5
        // with a full bonus of 4: 4 * 0.6 = 2.4 rounds to 2, so the wear is 10 - 3 - 2 = 5.
        var parameters = CarState.Balance.ClassRarityParams;
        var wear = _draws.Next(parameters.DurabilityDecreaseBaseMin, parameters.DurabilityDecreaseBaseMax);
        var start = result.GreenStart ? parameters.DurabilityPreserveGreenZone : 0;
        // Without any shifts the division would give infinity times zero, which is NaN, so this
        // case gets no bonus.
        var shifts = result.ShiftsCount == 0 ? 0
            : (int)MathF.Round(parameters.DurabilityPreservePerfectShift * (1f / result.ShiftsCount * result.PerfectShifts));
        // Large bonuses can exceed the drawn wear; the floor of 0 keeps a race from repairing the
        // car.
        return Math.Max(0, wear - start - shifts);
    }

    private ItemArray CalculateReward(RaceModeBalance raceMode, bool isWinner)
    {
        var reward = new ItemArray();
        var pvp = CarState.Balance.ClassRarityParams.PvpConfig;
        // Only a winner gets the base reward, and the modes below add to it, except PvP.
        if (isWinner && raceMode.BaseReward is not null) reward.Merge(_generator.Generate(raceMode.BaseReward));
        switch (raceMode.Mode)
        {
            // Without club membership no case matches, which leaves just the base reward.
            case RaceMode.PvPAnte when PlayerIsClubMember:
                reward.Merge(Draw(isWinner ? pvp.ClubWinReward : pvp.ClubLoseReward));
                break;
            case RaceMode.PvP:
                // Assigns instead of merging, so a PvP race pays its own reward in place of the
                // base reward.
                reward = Draw(isWinner ? pvp.WinReward : pvp.LoseReward);
                if (CarState.IsTokenized) reward.Merge(GetNftCarReward(isWinner));
                break;
            case RaceMode.Divisions:
                reward.Merge(GetDivisionReward(isWinner));
                break;
        }
        return reward;
    }

    private ItemArray GetNftCarReward(bool isWinner)
    {
        var pvp = CarState.Balance.ClassRarityParams.PvpConfig;
        return Draw(isWinner ? pvp.NftCarWinReward : pvp.NftCarLoseReward);
    }

    /// <summary>Returns no items if the reward is misconfigured, so that the player still gets the others.</summary>
    private ItemArray Draw(RewardBalance? reward)
    {
        try
        {
            return _generator.Generate(reward);
        }
        catch (BalanceContentException e)
        {
            Log.Error(e);
            return [];
        }
    }

    /// <summary>Returns the reward of a ranked race. A defeat costs points, but never more than the player has.</summary>
    private ItemArray GetDivisionReward(bool isWinner)
    {
        try
        {
            var carClass = CarState.Balance.CarClass;
            var points = carClass.DivisionCurrency;
            var reward = new DivisionsHelper(Context, _generator).GetReward(isWinner, carClass);
            // The reward of a defeat holds negative points. With 5 points and a reward of -8 the
            // total is -3, so 3 are added back and the reward becomes -5, which leaves the player
            // at 0.
            var total = Context.Inventory.GetAmount(points) + reward.GetAmount(points);
            if (total < 0)
            {
                reward.Merge(new ItemAmount(points, -total));
                // A player who has 0 points ends up with a change of 0, and that entry is dropped
                // from the reward.
                if (reward.GetAmount(points) == 0) reward.RemoveAll(points.Name);
            }
            return reward;
        }
        catch (Exception e)
        {
            // Any failure costs only the division part; the base reward and the wear are still
            // settled.
            Log.Error($"Error while granting division reward: {e}");
            return [];
        }
    }
}
