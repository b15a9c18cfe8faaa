namespace QVX.Race;

public enum Surface
{
    ASPHALT = 0,
    WET_ASPHALT = 1,
}
