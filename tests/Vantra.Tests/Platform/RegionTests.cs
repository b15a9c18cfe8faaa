using System.Globalization;
using Vantra.Ui;

namespace Vantra.Tests.Platform;

public sealed class RegionTests
{
    [Theory]
    [InlineData("en-US", false)]
    [InlineData("de-DE", true)]
    [InlineData("de", true)]
    [InlineData("", true)]
    public void UnitsDependOnTheDesktopsRegionAndNotOnTheLanguage(string region, bool isMetric)
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(region);
        using var loop = new GameLoop();
        Locales.Selected = Locales.All[5];

        Assert.Equal(isMetric, Device.IsMetric);
    }
}
