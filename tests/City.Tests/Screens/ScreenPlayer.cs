using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX.Evenings;

/// <summary>Somebody before the whole game, who presses what he sees.</summary>
internal sealed class ScreenPlayer : Player
{
    private const string Called = "Zoe";

    /// <summary>So long nothing moves, and nothing is on its way: whatever he did is done. What went astray is sent up to three times more, within 7 s.</summary>
    private const int StillFrames = 9, StillFramesInHarm = 240;

    private readonly Town _town;
    private readonly Desk _desk;

    public ScreenPlayer(Town town) : this(town, new(town, Called)) { }

    private ScreenPlayer(Town town, Desk desk) : base(town, Called, hasPhone: false, desk) => (_town, _desk) = (town, desk);

    public Map Map { get; } = new();

    /// <summary>On a page that says something, and does nothing else.</summary>
    public bool HasReadMessage { get => _desk.HasMessage; set => _desk.HasMessage = value; }

    public bool IsGone => _desk.IsClosed;

    public override bool IsHere => !IsGone && base.IsHere;

    public Task Recover() => _desk.Recover();

    /// <summary>Waits until his page stands still.</summary>
    public async Task Settle()
    {
        var enough = _town.Harm.IsOn ? StillFramesInHarm : StillFrames; // also when the harm ends meanwhile
        for (var still = 0; still < enough && !IsGone; still = Page.CanUse && _town.CallsOnTheirWay == 0 ? still + 1 : 0) await Frame.Next();
        if (IsGone) return;
        Map.Arrive();
        if (Page.SeeksRival) NoteSearch();
    }

    /// <summary>How much lies behind him: a newcomer has nothing, and is taught to drive first. Others have no car yet, or are halfway up.</summary>
    public override async Task Furnish(Random luck)
    {
        FurnishedGames.Add(Id);
        var past = luck.Next(8);
        if (past > 0) await Services.User.Execute(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace));
        if (past > 1) await Equip(luck, isHalfway: past == 2);
        if (Page.IsOpen<AgeGateScreen>()) await Hand.SayAge();
    }

    private async Task Equip(Random luck, bool isHalfway)
    {
        await base.Furnish(luck);
        var (user, balance) = (Services.User, Services.Balance);
        foreach (var known in (string[])[nameof(CustomTriggerId.FirstCarBought), MainScreenPresenter.OfferKey]) await user.Execute(new PlayerFinishTutorialCommand(known));
        if (isHalfway) await user.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(balance.CampaignRaces[luck.Next(balance.CampaignRaces.Length)]) });
        // Prizes wait for him: those of the day, and at the season's end those of his place.
        var points = balance.DivisionSeasonBalance!.ActiveCarClasses.Select(static carClass => carClass.DivisionCurrency).Append(balance.ItemMapping.DailyActivityCurrencyItem);
        foreach (var kind in points) await user.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(kind, luck.Next(120)), ""));
        ShowToOthers();
        // He has done some of what others do without pages: a club may be his, and a car worn, or in the workshop.
        Choice[] deeds = [.. Clubs.Choices, .. Workshops.Choices];
        for (var count = luck.Next(24); count > 0; count--)
        {
            var deed = new Deed(this, deeds[luck.Next(deeds.Length)], luck);
            await deed.Choice.Do(deed);
        }
    }
}
