using QVX.Cloud.Shared.Game.Commands;
using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX.Evenings;

/// <summary>Somebody before the whole game, who presses what he sees.</summary>
internal sealed class ScreenPlayer : Player
{
    private const string Called = "Zoe";

    /// <summary>So long nothing moves, and nothing is on its way: whatever he did is done. What went astray is sent again after a pause.</summary>
    private const int StillFrames = 9, StillFramesInHarm = 150;

    private readonly Town _town;
    private readonly Desk _desk;

    public ScreenPlayer(Town town) : this(town, new(town, Called)) { }

    private ScreenPlayer(Town town, Desk desk) : base(town, Called, hasPhone: false, desk) => (_town, _desk) = (town, desk);

    public bool IsGone => _desk.IsClosed;

    public override bool IsHere => !IsGone && base.IsHere;

    public Task Recover() => _desk.Recover();

    /// <summary>Waits until his page stands still.</summary>
    public async Task Settle()
    {
        for (var still = 0; still < (_town.Harm.IsOn ? StillFramesInHarm : StillFrames) && !IsGone; still = Page.CanUse && _town.CallsOnTheirWay == 0 ? still + 1 : 0) await Frame.Next();
    }

    /// <summary>A newcomer has nothing, and is taught to drive first.</summary>
    public override async Task Furnish(Random luck)
    {
        IsNew = false;
        if (luck.Next(6) > 0)
        {
            await base.Furnish(luck);
            foreach (var known in (string[])[TutorialSettingsAsset.TutorialFirstRace, nameof(CustomTriggerId.FirstCarBought), MainScreenPresenter.OfferKey])
                await Services.User.Execute(new PlayerFinishTutorialCommand(known));
        }
        if (Page.IsOpen<AgeGateScreen>()) await Hand.SayAge();
    }
}
