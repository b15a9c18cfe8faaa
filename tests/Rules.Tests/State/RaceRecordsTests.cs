/*
 * Writes race results and recorded inputs as JSON or BSON and reads them back, to show that names,
 * order, large numbers and the values derived from them survive storage.
 */
using QVX.Cloud.Shared.Data;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests.State;

public class RaceRecordsTests
{
    /// <summary>
    /// Burnout is 2147483648, one more than an int can hold, so it fails if the member is narrowed.
    /// The GUID makes this a player and not a bot.
    /// </summary>
    private static readonly PlayerRaceResultDetails s_details =
        new("6f9619ff-8b86-d011-b42d-00c04fc964ff", 12.5f, 1L << 31, "PERFECT", 0.02f, ["PERFECT", "GOOD", "PERFECT"], "car-1");

    [Fact]
    public void AResultKeepsItsNamesAndOrder()
    {
        // Stored races depend on these member names, including the private "_shifts", so renaming
        // one breaks this comparison.
        string json = Serializer.SerializeToJson(s_details);
        Assert.EndsWith("""
            "RaceTime":12.5,"Burnout":2147483648,"StartZone":"PERFECT","CarId":"car-1","OverrevTime":0.02,"_shifts":["PERFECT","GOOD","PERFECT"]}
            """, json);
    }

    [Fact]
    public void ARecordedRaceIsRestoredUnchanged()
    {
        var race = new RaceDetails("race-1", "duel", RaceType.Remote, RaceMode.PvP, [new PlayerRaceDetails("ann", "car-1")],
            new RaceResult("race-1", "ann", [s_details]));
        var copy = Serializer.DeserializeFromBson<RaceDetails>(Serializer.SerializeToBson(race))!;

        Assert.Equal((race.RaceBalanceName, race.RaceMode, race.Players![0]), (copy.RaceBalanceName, copy.RaceMode, copy.Players![0]));
        var details = Assert.Single(copy.RaceResult!.PlayerDetails!);
        Assert.Equal((3, 2, true, false), (details.ShiftsCount, details.PerfectShifts, details.GreenStart, details.IsBot));

        var inputs = new CarRaceDetails([new RaceAction(70, 1)], [new StartAcceleration(-250, 1L << 32)], 7);
        var again = Serializer.DeserializeFromJson<CarRaceDetails>(Serializer.SerializeToJson(inputs));
        Assert.Equal((inputs.RaceActions![0], inputs.StartAccelerations![0], 7), (again.RaceActions![0], again.StartAccelerations![0], again.Burnout));
    }

    [Fact]
    public void OnlyPlayersHaveAGuidAsId()
    {
        // An id that is not a GUID counts as a bot. The start zone is compared with case, so
        // "perfect" is no green start.
        Assert.True(new PlayerRaceResultDetails("", 0, 0, "perfect", 0, [], null) is { IsBot: true, GreenStart: false });
    }
}
