using Vantra;

namespace QVX.UI;

// How screens hear that what they show has changed.
public sealed partial class Screens
{
    /// <summary>Behind the answers that come in this frame.</summary>
    private const int BehindPostedWork = 20;

    /// <summary>Once a frame, however much has changed.</summary>
    public static event Action? DataChanged
    {
        add => Data.Changed += value;
        remove => Data.Changed -= value;
    }

    private static DataChanges Data => GameLoop.Current.Part<DataChanges>();

    /// <summary>For whoever keeps data that is shown: the player, services.</summary>
    public static void ReportChange() => Data.IsReported = true;

    private sealed class DataChanges
    {
        public Action? Changed;
        public bool IsReported;

        public DataChanges() => GameLoop.Current.Register(FrameStage.Routines, BehindPostedWork, Tell);

        private void Tell()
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
