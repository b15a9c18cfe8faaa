namespace QVX.Race.TrafficLight;

public enum TrafficLightLamp
{
    None = 0,

    // The drag tree: lamps for each lane, and three rows for both.
    RacePlayerPreStage = 1,
    RacePlayerStage = 2,
    RacePlayerStart = 3,
    RacePlayerFalseStart = 4,
    RaceOpponentPreStage = 5,
    RaceOpponentStage = 6,
    RaceOpponentStart = 7,
    RaceOpponentFalseStart = 8,
    RaceLineFirst = 9,
    RaceLineSecond = 10,
    RaceLineThird = 11,

    ClassicRed = 12,
    ClassicYellow = 13,
    ClassicGreen = 14,

    CountDownDigits = 15,
    CountDownGo = 16,
}
