namespace QVX;

/// <summary>State of an asset pack; the values are those of the delivery service.</summary>
public enum PackStatus
{
    Undetermined = 0,
    Pending = 1,
    Downloading = 2,
    Transferring = 3,
    Completed = 4,
    Failed = 5,
    Cancelled = 6,
    WaitingForWifi = 7,
    NotInstalled = 8,
}

/// <param name="Transfer">0 to 1: how much of it is installed.</param>
public readonly record struct PackReport(string Name, PackStatus Status, ulong Size = 0, ulong Downloaded = 0, float Transfer = 0);

/// <summary>Downloads parts of the game that are not installed with it.</summary>
public interface IAssetDelivery
{
    /// <exception cref="InvalidOperationException">There is no such service on this device.</exception>
    void Download(IReadOnlyList<string> packs, Action<PackReport> report);

    /// <summary>Returns the folder of a pack; empty if it is not on the device.</summary>
    string PathOf(string pack);

    /// <param name="answer">Whether the player allows it.</param>
    void AskForMobileData(Action<bool> answer);
    void Cancel(IReadOnlyList<string> packs);
}

/// <summary>For desktops, where the game is installed as a whole: every pack is already there.</summary>
public sealed class PreinstalledAssets : IAssetDelivery
{
    public void Download(IReadOnlyList<string> packs, Action<PackReport> report)
    {
        foreach (var pack in packs) report(new(pack, PackStatus.Completed));
    }

    public string PathOf(string pack) => AppContext.BaseDirectory;
    public void AskForMobileData(Action<bool> answer) => answer(true);
    public void Cancel(IReadOnlyList<string> packs) { }
}

public static class AssetDeliveryOfServices
{
    extension(Services)
    {
        public static IAssetDelivery AssetDelivery => Services.GetOrCreate<IAssetDelivery, PreinstalledAssets>();
    }
}
