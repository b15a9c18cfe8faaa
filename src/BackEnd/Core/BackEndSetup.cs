using System.Globalization;
using Balance;
using Q2X.RaceServer.Common;

namespace QVX.BackEnd;

/// <summary>What a back end is made of.</summary>
public sealed class BackEndSetup
{
    public required BalanceDatabase Balance { get; init; }
    public required IStateFiles Files { get; init; }

    /// <summary>The people and shops of the city; without them it is empty.</summary>
    public CityContent City { get; init; } = CityContent.Empty;

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Draws what is in boxes. Not the player's own: whoever knows that one knows what comes next.</summary>
    public Random Random { get; init; } = Random.Shared;

    public Version AppVersion { get; init; } = new(1, 0, 0);

    /// <summary>The physics of the cars, by their assets, to run races again.</summary>
    public IReadOnlyDictionary<string, FullCarDesc> Cars { get; init; } = new Dictionary<string, FullCarDesc>();

    /// <summary>Where new players are, as two letters: they sit at this machine, or beside it. Empty when nobody knows.</summary>
    public string Country { get; init; } = "";

    /// <summary>Null: duels are called off.</summary>
    public IRaceHost? RaceHost { get; init; }

    /// <summary>Null offline.</summary>
    public IPublisher? Publisher { get; init; }

    /// <summary>Null: no sign-in with other platforms.</summary>
    public IIdentityCheck? Identities { get; init; }

    /// <summary>Races on players' devices are driven again. Inside one player's own game there is nobody to cheat.</summary>
    public bool ChecksRaces { get; init; }

    /// <summary>It runs inside the player's game: whoever stops it in the middle of a race has left that race himself.</summary>
    public bool EndsWithTheGame { get; init; }

    /// <summary>For development only: with them a client can give itself anything.</summary>
    public bool AllowsAdminCommands { get; init; }

    /// <summary>The region that the machine is set to.</summary>
    public static string FindCountry()
    {
        try
        {
            // A region may also be a part of the world, which has three digits.
            return new RegionInfo(CultureInfo.CurrentCulture.Name).TwoLetterISORegionName is { Length: 2 } country ? country : "";
        }
        catch (ArgumentException)
        {
            return ""; // a language alone
        }
    }
}
