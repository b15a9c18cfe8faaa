namespace QVX;

/// <summary>How much of a pack is there.</summary>
internal sealed class PackInfo
{
    public float DownloadProgress { get; set; }
    public float TransferProgress { get; set; }
    public bool Completed { get; private set; }
    public float TotalProgress => TransferProgress * .3f + DownloadProgress * .7f;

    public void Complete() => (DownloadProgress, TransferProgress, Completed) = (1, 1, true);
    public void Failed() => (DownloadProgress, TransferProgress) = (0, 0);
}
