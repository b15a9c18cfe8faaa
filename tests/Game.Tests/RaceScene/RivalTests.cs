using QVX.Race;
using QVX.Tests.Session;

namespace QVX.Tests;

public class RivalTests
{
    /// <summary>A rival who was beaten once may win the next time, and the other way round.</summary>
    [Theory, InlineData("kettra_boxen"), InlineData("velletto_sparra")]
    public void ARivalsFormVaries(string car)
    {
        var times = Enumerable.Range(1, 20).Select(seed => Drive(new VariedDriverAi((ulong)seed))).ToArray();

        Assert.Equal(times[0], Drive(new VariedDriverAi(1)));
        Assert.InRange(times.Max() - times.Min(), .15f, .5f);
        Assert.InRange(times.Average() - Drive(new StandardDriverAi()), 0, .2f);

        float Drive(DriverAi driver)
        {
            var race = new HeadlessRace(402.336f, isBurnout: false, RaceCarFactory.CreateCar(TestContent.Cars[car], isWetAsphalt: false, RaceCarUpgradeParams.Empty));
            race.Logic.DriverAi = driver;
            race.Run();
            return race.Logic.GetFinishedTime(race.Logic.GetCar(0));
        }
    }
}
