using Vantra;

namespace QVX;

/// <summary>Tells the player once that the device has lost its network connection.</summary>
internal sealed class InternetReachabilityMonitor : IUpdater
{
    private sealed class Shared
    {
        public bool InternetLossDetected { get; set; }
    }

    private static Shared State => GameLoop.Current.Part<Shared>();

    /// <summary>Lets the next loss be reported again.</summary>
    public static void ResetState() => State.InternetLossDetected = false;

    public void Update()
    {
        if (Network.IsReachable || State.InternetLossDetected) return;
        State.InternetLossDetected = true;
        AppErrorsHandler.Report(new ApplicationException(AppErrorsHandler.NetworkNotAvailable));
    }
}
