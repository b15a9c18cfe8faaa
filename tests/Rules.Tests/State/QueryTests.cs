using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.Serialization;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Tests.Balance;

public class QueryTests
{
    [Theory]
    [InlineData(new[] { 12.0, 12 }, 11.99, 0, 12)]
    [InlineData(new[] { 12.0, 12 }, 12, 1, 24)] // the exact end already belongs to the next track
    [InlineData(new[] { 5.0 }, 7, 0, 10)]
    [InlineData(new[] { 0.0, 5 }, 0, 1, 5)]
    public void TracksRotateStartingAtMidnight(double[] hours, double now, int track, double end)
    {
        var midnight = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var balance = new GameBalance { TrackRotations = [.. hours.Select(h => new TrackRotationBalance { Duration = TimeSpan.FromHours(h) })] };

        var (rotation, until) = balance.GetCurrentRotationAndEndTime(midnight.AddHours(now));

        Assert.Same(balance.TrackRotations[track], rotation);
        Assert.Equal(midnight.AddHours(end), until);
    }

    [Fact]
    public void ARotationWithoutADurationIsAContentError() =>
        Assert.Throws<BalanceContentException>(() => new GameBalance { TrackRotations = [new()] }.GetCurrentRotation(DateTime.UnixEpoch));

    [Theory]
    [InlineData(1, 1, 0, "1.1.1")]
    [InlineData(1, 1, 2, "1.2.1")]
    [InlineData(1, 2, 1, "2.1.1")]
    [InlineData(2, 1, 1, "2.1.1")]
    public void TheCampaignContinuesWithTheNextRaceChapterOrClass(int carClass, int chapter, int race, string next)
    {
        var balance = Campaign((1, 1, 1), (1, 1, 2), (1, 2, 1), (2, 1, 1));
        var progress = new CampaignProgress { LatestPassedRace = new(carClass, chapter, race) };

        Assert.Equal(next, balance.GetLatestUnlockedCampaignRace(progress)!.Name);
    }

    [Fact]
    public void AnUnlockIsEarnedByWinningItsRaceOrALaterOne()
    {
        var balance = Campaign((1, 3, 5), (2, 1, 2));
        balance.CampaignRaces[0].GrantedUnlock = "duels";

        Assert.True(balance.HasUnlockFromCampaignRace(new() { LatestPassedRace = new(2, 1, 2) }, "duels"));
        Assert.False(balance.HasUnlockFromCampaignRace(new() { LatestPassedRace = new(1, 3, 4) }, "duels"));
        Assert.False(balance.HasUnlockFromCampaignRace(new() { LatestPassedRace = new(2, 1, 2) }, "clubs"));
    }

    [Fact]
    public void ProgressIsStoredAsNumbers()
    {
        var progress = new CampaignProgress { LatestPassedRace = new(2, 1, 3), CurrentRace = new(1, 4, 5) };
        var read = Serializer.DeserializeFromBson<CampaignProgress>(Serializer.SerializeToBson(progress))!;

        Assert.Equal((progress.LatestPassedRace, progress.CurrentRace), (read.LatestPassedRace, read.CurrentRace));
        Assert.True(read.IsReplaying);
    }

    [Fact]
    public void PointRangesAreConsecutive()
    {
        var season = new DivisionSeasonBalance { Name = "season" };
        SubdivisionBalance[] bands = [Band(int.MinValue, 99), Band(100, 199), Band(200, int.MaxValue)];
        var balance = new GameBalance { Subdivisions = bands };

        Assert.Same(bands[1], balance.GetActiveSubdivision(199, "season"));
        Assert.Same(bands[2], balance.GetNextSubdivision(bands[1]));
        Assert.Same(bands[0], balance.GetPrevSubdivision(bands[1]));
        Assert.Null(balance.GetNextSubdivision(bands[2]));
        Assert.Null(balance.GetPrevSubdivision(bands[0]));

        SubdivisionBalance Band(int min, int max) => new() { Division = season, MinPoints = min, MaxPoints = max };
    }

    private static GameBalance Campaign(params (int Class, int Chapter, int Race)[] races)
    {
        var classes = races.Select(race => race.Class).Distinct()
            .ToDictionary(order => order, order => new CampaignClassBalance { AllowedCarClass = new() { Order = order } });
        return new()
        {
            CampaignRaces = [.. races.Select(race => new CampaignRaceBalance
            {
                Name = $"{race.Class}.{race.Chapter}.{race.Race}",
                Order = race.Race,
                CampaignChapter = new() { Order = race.Chapter, CampaignClass = classes[race.Class] },
            })],
        };
    }
}
