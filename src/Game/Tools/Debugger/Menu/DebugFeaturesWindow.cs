using QVX;

namespace Game.Debug;

/// <summary>What designers have switched on, and what the player has opened.</summary>
public sealed class DebugFeaturesWindow : DebugMenuTab<(string Name, bool IsOn)>
{
    public override string Title => "Features";

    protected override IEnumerable<(string Name, bool IsOn)> Entries => Services.User.GameContext is { } player
        ?
        [
            ("Race validation", player.GameBalance.FeatureSwitch is { RaceValidation: true }),
            ("Special offers", player.GameBalance.FeatureSwitch is { SpecialOffer: true }),
            .. player.GrantedUnlocks.Select(static unlock => (unlock, true)),
        ]
        : [];

    protected override Line Describe((string Name, bool IsOn) entry) => new(entry.Name, entry.IsOn ? "on" : "off");
}
