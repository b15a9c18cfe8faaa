namespace QVX.Tutorial;

public sealed record TutorialSettings
{
    public bool TutorialIsEnabled { get; init; } = true;

    /// <summary>Whether a new player starts with a race that teaches the controls.</summary>
    public bool RaceEnabled { get; init; } = true;

    /// <summary>Repeats the tutorial on every start, for developers.</summary>
    public bool AlwaysStart { get; init; }
}

/// <summary>Track and conditions of the first race.</summary>
public sealed record SettingsRace
{
    public string SceneName { get; init; } = "RaceDownTownDay";
    public Distance Distance { get; init; } = Distance.Distance14;
    public bool HasBurnout { get; init; }
    public bool ItsRain { get; init; }
}
