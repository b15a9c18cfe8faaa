using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Waits for the parts of the game that are delivered separately, and shows the progress.</summary>
internal sealed class BundleDownloadPopup : BaseScreen<BundleDownloadPopup>
{
    private readonly Dictionary<string, PackInfo> _downloadInfo = [];
    private Action? _bundlesLoaded;
    private string[] _packNames = [];

    [Authored] public required Label Text { get; init; }

    /// <summary>The popup's body; hidden until the first report.</summary>
    [Authored] public required SceneObject Content { get; init; }

    /// <param name="onBundlesLoaded">Called once.</param>
    public static async void OpenBundlePopup(string[] packNames, Action onBundlesLoaded)
    {
        await Open();
        Screen.Download(packNames, onBundlesLoaded);
    }

    public void CancelDownload() => Services.AssetDelivery.Cancel(_packNames);

    public override Task<bool> CanHide() => Task.FromResult(false);

    internal void Download(string[] packNames, Action onBundlesLoaded)
    {
        (_packNames, _bundlesLoaded) = (packNames, onBundlesLoaded);
        _downloadInfo.Clear();
        Content.SetActive(false);
        if (packNames is []) Finish();
        else DownloadRemoteAssetPacks(packNames);
    }

    private void DownloadRemoteAssetPacks(string[] assetPackNames)
    {
        foreach (var name in assetPackNames) _downloadInfo[name] = new();
        try
        {
            Services.AssetDelivery.Download(assetPackNames, CheckDownloadStatus);
        }
        catch (InvalidOperationException e)
        {
            Log.Error($"Cannot retrieve state for asset pack '{string.Join(", ", assetPackNames)}'. PlayCore Plugin is not installed: {e.Message}");
            Finish(); // the game starts without them
        }
    }

    private void CheckDownloadStatus(PackReport report)
    {
        if (_bundlesLoaded is null || !_downloadInfo.TryGetValue(report.Name, out var pack)) return; // late, or for another download
        Content.SetActive(true);
        if (UpdatePack(report, pack) is { } problem)
        {
            Log.Error(problem);
            Text.Text = problem;
        }
        else
        {
            UpdateProgressText();
        }
        if (IsDownloadCompleted()) Finish();
    }

    private void UpdateProgressText() => Text.Text = Amounts.FormatPercent((int)(100 * GetTotalProgress()));
    private float GetTotalProgress() => _downloadInfo.Values.Average(static info => info.TotalProgress);
    private bool IsDownloadCompleted() => _downloadInfo.Values.All(static info => info.Completed);

    /// <returns>The error to show; null if there is none.</returns>
    private static string? UpdatePack(PackReport report, PackInfo pack)
    {
        switch (report.Status)
        {
            case PackStatus.Undetermined:
                return $"Asset pack '{report.Name}' is unavailable for this application. This can occur if the app was not installed through Google Play.";
            case PackStatus.Downloading:
                pack.DownloadProgress = report.Size > 0 ? (float)report.Downloaded / report.Size : 0;
                return null;
            case PackStatus.Transferring:
                pack.TransferProgress = report.Transfer;
                return null;
            case PackStatus.Completed when Services.AssetDelivery.PathOf(report.Name).Length > 0:
                pack.Complete();
                return null;
            case PackStatus.Completed:
                pack.Failed();
                return $"Downloaded asset pack '{report.Name}' but cannot locate it on device.";
            case PackStatus.Failed:
                pack.Failed();
                return $"Failed to retrieve the state of asset pack '{report.Name}'.";
            case PackStatus.Cancelled:
                pack.Failed();
                return $"Cancelled asset pack download request '{report.Name}'.";
            case PackStatus.WaitingForWifi:
                Services.AssetDelivery.AskForMobileData(OnRequestToUseMobileDataComplete);
                return null;
            default:
                return null;
        }
    }

    private static void OnRequestToUseMobileDataComplete(bool isAllowed)
    {
        if (isAllowed) return;
        Log.Error("Request to use mobile data was denied.");
        Window.Quit();
    }

    /// <summary>Closes the popup and continues, but only once: further reports may still arrive.</summary>
    private void Finish()
    {
        var loaded = _bundlesLoaded;
        _bundlesLoaded = null;
        Close().Forget();
        loaded?.Invoke();
    }

    [Address("Screens/BundleDownloadPopup")]
    private static SceneObject Template()
    {
        var text = new Label { Role = Style.Headline, Align = Align.Center, Wraps = true };
        var content = new SceneObject("content") { Place.Middle(900, 200), new SceneObject("text") { Place.Fill(), text } };
        return Motion.Screen(new("Packs")
        {
            new BundleDownloadPopup { Options = { OpenAsPopup = true, DontProceedBackButton = true }, Text = text, Content = content },
            content,
        });
    }
}
