using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class PackTests : IDisposable, IAssetDelivery
{
    private readonly GameStage _game = new();
    private readonly HashSet<string> _onDevice = [];
    private Action<PackReport> _report = null!;

    public PackTests()
    {
        Screens.Initialization();
        Services.Set<IAssetDelivery>(this);
    }

    public void Dispose() => _game.Dispose();

    void IAssetDelivery.Download(IReadOnlyList<string> packs, Action<PackReport> report) => _report = report;
    string IAssetDelivery.PathOf(string pack) => _onDevice.Contains(pack) ? $"/{pack}" : "";
    void IAssetDelivery.AskForMobileData(Action<bool> answer) => answer(true);
    void IAssetDelivery.Cancel(IReadOnlyList<string> packs) { }

    [Fact]
    public void TheGameContinuesOnceWhenAllItsPacksAreAvailable()
    {
        var loaded = 0;
        BundleDownloadPopup.OpenBundlePopup(["cars", "places"], () => loaded++);
        _game.Run(1);
        PackReport whole = new("cars", PackStatus.Completed), lost = new("places", PackStatus.Completed);
        foreach (var (report, text) in (ReadOnlySpan<(PackReport, string)>)
        [
            (new("cars", PackStatus.Downloading, Size: 200, Downloaded: 200), "35%"),
            (new("cars", PackStatus.Transferring, Transfer: .5f), "42%"),
            (new("places", PackStatus.Undetermined), "Asset pack 'places' is unavailable for this application. This can occur if the app was not installed through Google Play."),
            (lost, "Downloaded asset pack 'places' but cannot locate it on device."),
            (whole, "Downloaded asset pack 'cars' but cannot locate it on device."),
        ])
        {
            _report(report);
            Assert.Equal(text, BundleDownloadPopup.Screen.Text.Text);
        }

        _onDevice.UnionWith(["cars", "places"]);
        _report(whole);
        Assert.Equal(("50%", 0), (BundleDownloadPopup.Screen.Text.Text, loaded));
        _report(lost);
        _report(lost);
        _game.Run(1);
        Assert.Equal((1, false), (loaded, Screens.IsInStack<BundleDownloadPopup>()));
    }
}
