using Q2X.Server.Embedded;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.Tests;
using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX.Simulation;

/// <summary>A player who uses the game's real screens, and presses what they show.</summary>
internal sealed class ScreenPlayer : Player
{
    private const string PlayerName = "Zoe";

    /// <summary>
    /// After so many frames without movement and without calls in progress, the input has been processed. Calls that were lost are sent
    /// up to three times more, within 7 s.
    /// </summary>
    private const int IdleFrames = 9, IdleFramesWithFaults = 240;

    private readonly SimulatedWorld _world;
    private readonly ScreenDevice _device;

    public ScreenPlayer(SimulatedWorld world) : this(world, new(world, PlayerName)) { }

    private ScreenPlayer(SimulatedWorld world, ScreenDevice desk) : base(world, PlayerName, hasPhone: false, desk) => (_world, _device) = (world, desk);

    private readonly List<(string Profile, Gain Gain)> _gains = [];

    /// <summary>Must be called before the back end receives a call of this player.</summary>
    public void NoteCall(ReadOnlyMemory<byte> payload)
    {
        if (Id.Length > 0 && !_world.Disk.HasCrashed) _gains.AddRange(Gains.Find(_world, Id, payload).Select(gain => (Id, gain)));
    }

    /// <summary>Returns what calls have brought to a profile since the last check. What has not arrived yet is returned again the next time.</summary>
    public (Transaction Transaction, bool? Outcome)[] TakeGains(string profile, DataWrapper stored)
    {
        var gains = _gains.FindAll(gain => gain.Profile == profile && gain.Gain.IsDone(stored) != false);
        _gains.RemoveAll(gains.Contains);
        return [.. gains.DistinctBy(static gain => gain.Gain.Cause).Select(gain => (gain.Gain.Transaction, gain.Gain.IsDone(stored)))];
    }

    public NavigationMap NavigationMap { get; } = new();

    /// <summary>Whether a message was shown during the action.</summary>
    public bool HasReadMessage { get => _device.HasMessage; set => _device.HasMessage = value; }

    public bool IsClosed => _device.IsClosed;

    /// <summary>Grows when something changes on a page, and with each call.</summary>
    public int CountEffects() => _device.Recorder!.Lines.Count + _world.Calls.Counts.Values.Sum();

    public override bool CanPlay => !IsClosed && base.CanPlay;

    public Task Recover() => _device.Recover();

    /// <summary>Waits until the page has settled.</summary>
    public async Task WaitForPage()
    {
        var requiredFrames = _world.Faults.IsOn ? IdleFramesWithFaults : IdleFrames; // also if the faults end in the meantime
        var patience = _world.Time + TimeSpan.FromMinutes(2); // another game, which has failed to change its player, may ask for events for ever
        for (var idleFrames = 0; idleFrames < requiredFrames && !IsClosed; idleFrames = Page.CanUse && (_world.CallsInProgress == 0 || _world.Time > patience) ? idleFrames + 1 : 0)
        {
            if (Page.IsSearching) NoteSearch(); // the duel may be over when the page settles
            await Frame.Next();
        }
        if (!IsClosed) NavigationMap.Arrive();
    }

    /// <summary>
    /// Sets up a random amount of progress. Newcomers have none, and begin with a driving lesson; others have no car yet, or are
    /// halfway through the campaign.
    /// </summary>
    public override async Task SetUp(Random random)
    {
        PreparedProfiles.Add(Id);
        var progress = random.Next(8);
        if (progress > 0) await Services.User.Execute(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace));
        if (progress > 1) await SetUpExperienced(random, isHalfway: progress == 2);
        if (Page.IsOpen<AgeGateScreen>()) await UserInput.SayAge();
    }

    private async Task SetUpExperienced(Random random, bool isHalfway)
    {
        await base.SetUp(random);
        var (user, balance) = (Services.User, Services.Balance);
        foreach (var step in (string[])[nameof(CustomTriggerId.FirstCarBought), MainScreenPresenter.OfferKey]) await user.Execute(new PlayerFinishTutorialCommand(step));
        if (isHalfway) await user.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(balance.CampaignRaces[random.Next(balance.CampaignRaces.Length)]) });
        // Gives points that bring prizes: for the day, and at the end of the season for the player's place.
        var points = balance.DivisionSeasonBalance!.ActiveCarClasses.Select(static carClass => carClass.DivisionCurrency).Append(balance.ItemMapping.DailyActivityCurrencyItem);
        foreach (var kind in points) await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(kind, random.Next(120)), ""));
        UpdateLeaderboards();
        // Performs some actions of players without screens, so that there may be a club, and a car that is worn or in the workshop.
        ActionType[] actions = [.. Clubs.Actions, .. Workshops.Actions];
        for (var count = random.Next(24); count > 0; count--)
        {
            Line.NotePress(); // the next action may deliberately buy the same again
            var action = new PlayerAction(this, actions[random.Next(actions.Length)], random);
            await action.Type.Run(action);
        }
    }
}
