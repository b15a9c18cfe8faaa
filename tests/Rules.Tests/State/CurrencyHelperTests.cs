using QVX.Cloud.Shared.IAP;

namespace QVX.Tests.State;

public class CurrencyHelperTests
{
    [Theory]
    [InlineData("JPY", "ja-JP")]
    [InlineData("jpy", null)]
    [InlineData("gold", null)]
    public void ACurrencyIsFormattedInTheCultureThatUsesIt(string code, string? name)
    {
        Assert.Equal(name is not null, CurrencyHelper.TryGetCulture(code, out var culture));
        Assert.Equal(name, culture?.Name);
        Assert.Equal(name is not null, CurrencyHelper.TryGetCurrencySymbol(code, out var symbol));
        Assert.Equal(culture?.NumberFormat.CurrencySymbol, symbol);
    }
}
