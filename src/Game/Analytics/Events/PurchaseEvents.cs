using Lanternfold.EventTracker;
using QVX.IAP;

namespace QVX;

/// <summary>Tells how purchases in the store have ended.</summary>
public static class PurchaseEvents
{
    public static void Listen()
    {
        InAppPurchasesProcessor.Tracked += Tell;
        InAppPurchasesProcessor.Failed += TellError;
    }

    public static void Tell(PurchaseReport report)
    {
        try
        {
            if (report.Success) Services.Analytics.TrackPurchase(report.Product, report.Purchase, report.PurchaseId, report.IsTest);
            else Services.Analytics.TrackPurchaseFail(report.Product, report.Purchase, report.Reason);
        }
        catch (Exception e)
        {
            Log.Debug($"IAP: Track {e}");
            TellError(e);
        }
    }

    private static void TellError(Exception error) => Services.Analytics.TrackYk("error", new EventAttributes { { "error_id", error.Message } });
}
