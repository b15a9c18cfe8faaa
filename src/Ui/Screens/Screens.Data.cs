using Vantra;

namespace QVX.UI;

// Notifies screens when the displayed data has changed.
public sealed partial class Screens
{
    /// <summary>Runs after the answers that arrive in the same frame.</summary>
    private const int BehindPostedWork = 20;

    /// <summary>Raised at most once per frame, however many changes there were.</summary>
    public static event Action? DataChanged
    {
        add => Data.Changed += value;
        remove => Data.Changed -= value;
    }

    private static DataChanges Data => GameLoop.Current.Part<DataChanges>();

    /// <summary>Call after changing data that screens may show.</summary>
    public static void ReportChange() => Data.IsReported = true;

    private sealed class DataChanges
    {
        public Action? Changed;
        public bool IsReported;

        public DataChanges() => GameLoop.Current.Register(FrameStage.Routines, BehindPostedWork, NotifyHandlers);

        private void NotifyHandlers()
        {
            if (!IsReported) return;
            IsReported = false;
            foreach (var handler in Delegate.EnumerateInvocationList(Changed))
            {
                try { handler(); }
                catch (Exception e) { Log.Error(e); }
            }
        }
    }
}
