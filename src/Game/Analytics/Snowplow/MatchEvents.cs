using QVX.Race;

namespace QVX;

/// <summary>Events about races. Players are identified by their ids, which reveal nothing about them.</summary>
public abstract class SnowplowMatchEvent : SnowplowEventBase
{
    public override string SchemaVersion => "1-0-0";

    protected static string GetType(RaceSettings race) => race.RaceBalance?.IsOnline == true ? "Online" : "Offline";
    protected static string? GetMode(RaceSettings race) => race.RaceBalance?.Mode.ToString();
}

public sealed class SnowplowMatchStartEvent : SnowplowMatchEvent
{
    public SnowplowMatchStartEvent()
    {
        var races = Services.RaceEvents;
        On<string, string, RaceSettings>(handler => races.RaceStarted += handler, handler => races.RaceStarted -= handler, (raceId, location, race) => Send(new()
        {
            ["character_id"] = Services.User.Id,
            ["server_id"] = "",
            ["game_map"] = location,
            ["match_id"] = raceId,
            ["game_type"] = GetType(race),
            ["game_mode"] = GetMode(race),
            ["match_info"] = Array.Empty<object>(),
        }));
    }

    public override string EventName => "match_start";
}

public sealed class SnowplowMatchJoinEvent : SnowplowMatchEvent
{
    public SnowplowMatchJoinEvent()
    {
        var races = Services.RaceEvents;
        On<RaceSettings>(handler => races.RaceJoined += handler, handler => races.RaceJoined -= handler, race => Send(new()
        {
            ["changelist"] = Changelist,
            ["character_id"] = Services.User.Id,
            ["server_id"] = null,
            ["game_map"] = null,
            ["match_id"] = null,
            ["game_type"] = GetType(race),
            ["game_mode"] = GetMode(race),
            ["match_info"] = Array.Empty<object>(),
        }));
    }

    public override string EventName => "match_join";
}

public sealed class SnowplowMatchEndEvent : SnowplowMatchEvent
{
    public SnowplowMatchEndEvent()
    {
        var races = Services.RaceEvents;
        On<RaceEndEssentials>(handler => races.RaceEnd += handler, handler => races.RaceEnd -= handler, end => Send(new()
        {
            ["changelist"] = Changelist,
            ["client_version"] = AppConfig.Version,
            ["match_id"] = end.RaceId,
            ["game_map"] = end.RaceLocation,
            ["game_type"] = GetType(end.Settings),
            ["game_mode"] = GetMode(end.Settings),
            ["reason_for_end"] = end.IsWin ? "Win" : "Lose",
            ["match_info"] = Array.Empty<object>(),
        }));
    }

    public override string EventName => "match_end";
}
