using Lanternfold.EventTracker;
using QVX.IAP;

namespace QVX;

/// <summary>Reports how purchases in the store have ended.</summary>
public static class PurchaseEvents
{
    public static void Listen()
    {
        InAppPurchasesProcessor.Tracked += Report;
        InAppPurchasesProcessor.Failed += ReportError;
    }

    public static void Report(PurchaseReport report)
    {
        try
        {
            if (report.Success) Services.Analytics.TrackPurchase(report.Product, report.Purchase, report.PurchaseId, report.IsTest);
            else Services.Analytics.TrackPurchaseFail(report.Product, report.Purchase, report.Reason);
        }
        catch (Exception e)
        {
            Log.Debug($"IAP: Track {e}");
            ReportError(e);
        }
    }

    private static void ReportError(Exception error) => Services.Analytics.TrackYk("error", new EventAttributes { { "error_id", error.Message } });
}
