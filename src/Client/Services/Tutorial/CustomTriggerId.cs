namespace QVX.Tutorial;

/// <summary>Tutorial steps that code triggers. The player's state stores their names.</summary>
public enum CustomTriggerId
{
    CampaignRaceStart = 0,
    FirstCarBought = 1,
    RaceWin = 2,
    RaceLose = 3,
    RaceIntroWelcome = 4,
    RaceFirstBurnout = 5,
    RaceFirstAcceleration = 6,
    RaceFirstGearUp = 7,
    TutorialFirstRace = 8,
    RaceFirstNitro = 9,
    FingerNitro = 10,
}
