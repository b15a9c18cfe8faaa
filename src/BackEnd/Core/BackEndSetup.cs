using System.Globalization;
using Balance;
using Q2X.RaceServer.Common;

namespace QVX.BackEnd;

/// <summary>The configuration and services of a back end.</summary>
public sealed class BackEndSetup
{
    public required BalanceDatabase Balance { get; init; }
    public required IStateFiles Files { get; init; }

    /// <summary>The AI drivers, clubs and shops; none by default.</summary>
    public CityContent City { get; init; } = CityContent.Empty;

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Draws the contents of boxes. Not the player's own generator: the client knows its state and could predict the draws.</summary>
    public Random Random { get; init; } = Random.Shared;

    public Version AppVersion { get; init; } = new(1, 0, 0);

    /// <summary>The physics of the cars by asset name, for replaying races.</summary>
    public IReadOnlyDictionary<string, FullCarDesc> Cars { get; init; } = new Dictionary<string, FullCarDesc>();

    /// <summary>The two-letter country of new players, who play on this machine or near it; empty if unknown.</summary>
    public string Country { get; init; } = "";

    /// <summary>Runs the races of duels; without one (null), duels are cancelled.</summary>
    public IRaceHost? RaceHost { get; init; }

    /// <summary>Null offline.</summary>
    public IPublisher? Publisher { get; init; }

    /// <summary>Verifies sign-ins with other platforms; null disables them.</summary>
    public IIdentityCheck? Identities { get; init; }

    /// <summary>Whether races on players' devices are validated by a replay. Not needed inside a single player's own game.</summary>
    public bool ChecksRaces { get; init; }

    /// <summary>Whether the back end runs inside the player's game. Closing the game during a race then counts as leaving the race.</summary>
    public bool RunsInsideGame { get; init; }

    /// <summary>For development only: with them a client can give itself anything.</summary>
    public bool AllowsAdminCommands { get; init; }

    /// <summary>Returns the two-letter country of the machine's region setting; empty if there is none.</summary>
    public static string FindCountry()
    {
        try
        {
            // A region may also be a part of the world, which has three digits.
            return new RegionInfo(CultureInfo.CurrentCulture.Name).TwoLetterISORegionName is { Length: 2 } country ? country : "";
        }
        catch (ArgumentException)
        {
            return ""; // the setting names only a language
        }
    }
}
