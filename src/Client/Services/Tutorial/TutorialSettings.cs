namespace QVX.Tutorial;

public sealed record TutorialSettings
{
    public bool TutorialIsEnabled { get; init; } = true;

    /// <summary>A new player begins with a race that teaches him.</summary>
    public bool RaceEnabled { get; init; } = true;

    /// <summary>For developers: everything comes again each time.</summary>
    public bool AlwaysStart { get; init; }
}

/// <summary>The strip of the first race.</summary>
public sealed record SettingsRace
{
    public string SceneName { get; init; } = "RaceDownTownDay";
    public Distance Distance { get; init; } = Distance.Distance14;
    public bool HasBurnout { get; init; }
    public bool ItsRain { get; init; }
}
