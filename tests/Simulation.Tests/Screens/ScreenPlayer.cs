using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX.Simulation;

/// <summary>Somebody before the whole game, who presses what he sees.</summary>
internal sealed class ScreenPlayer : Player
{
    private const string PlayerName = "Zoe";

    /// <summary>So long nothing moves, and nothing is on its way: whatever he did is done. What went astray is sent up to three times more, within 7 s.</summary>
    private const int IdleFrames = 9, IdleFramesWithFaults = 240;

    private readonly Town _world;
    private readonly Desk _device;

    public ScreenPlayer(Town world) : this(world, new(world, PlayerName)) { }

    private ScreenPlayer(Town world, Desk desk) : base(world, PlayerName, hasPhone: false, desk) => (_world, _device) = (world, desk);

    public Map Map { get; } = new();

    /// <summary>On a page that says something, and does nothing else.</summary>
    public bool HasReadMessage { get => _device.HasMessage; set => _device.HasMessage = value; }

    public bool IsGone => _device.IsClosed;

    public override bool IsHere => !IsGone && base.IsHere;

    public Task Recover() => _device.Recover();

    /// <summary>Waits until his page stands still.</summary>
    public async Task Settle()
    {
        var requiredFrames = _world.Harm.IsOn ? IdleFramesWithFaults : IdleFrames; // also when the harm ends meanwhile
        for (var idleFrames = 0; idleFrames < requiredFrames && !IsGone; idleFrames = Page.CanUse && _world.CallsOnTheirWay == 0 ? idleFrames + 1 : 0) await Frame.Next();
        if (IsGone) return;
        Map.Arrive();
        if (Page.SeeksRival) NoteSearch();
    }

    /// <summary>How much lies behind him: a newcomer has nothing, and is taught to drive first. Others have no car yet, or are halfway up.</summary>
    public override async Task Furnish(Random random)
    {
        FurnishedGames.Add(Id);
        var progress = random.Next(8);
        if (progress > 0) await Services.User.Execute(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace));
        if (progress > 1) await SetUpExperienced(random, isHalfway: progress == 2);
        if (Page.IsOpen<AgeGateScreen>()) await Hand.SayAge();
    }

    private async Task SetUpExperienced(Random random, bool isHalfway)
    {
        await base.Furnish(random);
        var (user, balance) = (Services.User, Services.Balance);
        foreach (var step in (string[])[nameof(CustomTriggerId.FirstCarBought), MainScreenPresenter.OfferKey]) await user.Execute(new PlayerFinishTutorialCommand(step));
        if (isHalfway) await user.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(balance.CampaignRaces[random.Next(balance.CampaignRaces.Length)]) });
        // Prizes wait for him: those of the day, and at the season's end those of his place.
        var points = balance.DivisionSeasonBalance!.ActiveCarClasses.Select(static carClass => carClass.DivisionCurrency).Append(balance.ItemMapping.DailyActivityCurrencyItem);
        foreach (var kind in points) await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(kind, random.Next(120)), ""));
        ShowToOthers();
        // He has done some of what others do without pages: a club may be his, and a car worn, or in the workshop.
        Choice[] actions = [.. Clubs.Choices, .. Workshops.Choices];
        for (var count = random.Next(24); count > 0; count--)
        {
            var action = new Deed(this, actions[random.Next(actions.Length)], random);
            await action.Choice.Run(action);
        }
    }
}
