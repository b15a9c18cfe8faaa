using Common;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Sends errors, each stack trace once per run.</summary>
public sealed class SnowplowErrorEvent : SnowplowEventBase
{
    public const int MessageMaxLength = 512, CallstackMaxLength = 1024;

    private readonly HashSet<string> _sentExceptions = [];
    private readonly Func<bool> _canSend;
    private bool _isSending;

    /// <param name="canSend">Whether events can be sent. An error that occurs before is sent when it occurs again.</param>
    public SnowplowErrorEvent(Func<bool> canSend)
    {
        _canSend = canSend;
        On<LogMessage>(static handler => Log.Written += handler, static handler => Log.Written -= handler, OnLogged);
    }

    public override string EventName => "error";
    public override string SchemaVersion => "1-0-2";

    public static string? TruncateCallstack(string? value, int maxLength) => value?.Length > maxLength ? value[..maxLength] : value;

    private void OnLogged(LogMessage message)
    {
        // An error of the sending itself would be sent, and so on.
        if (!message.IsError || _isSending || !_canSend() || !_sentExceptions.Add(message.Stack)) return;
        _isSending = true;
        try
        {
            Send(new()
            {
                ["changelist"] = Changelist,
                ["error_message"] = TruncateCallstack(PersonalData.Remove(message.Text), MessageMaxLength),
                ["stack"] = TruncateCallstack(PersonalData.Remove(message.Stack), CallstackMaxLength),
                ["log_type"] = message.Kind.ToString(),
                ["source"] = "Vantra",
                ["reachability"] = Network.IsReachable ? "ReachableViaLocalAreaNetwork" : "NotReachable",
            });
        }
        finally
        {
            _isSending = false;
        }
    }
}

/// <summary>Sends the frame rate, and the screen on which it was measured.</summary>
public sealed class SnowplowFrameRateEvent : SnowplowEventBase, IUpdater
{
    private const float SendInterval = 30;

    private float _passed;

    public SnowplowFrameRateEvent() => Services.Updater.Add(this);

    public override string EventName => "frame_rate";
    public override string SchemaVersion => "1-0-0";

    public void Update()
    {
        if ((_passed += GameTime.Delta) < SendInterval) return;
        _passed = 0;
        if (Screens.CurrentScreen is not { } screen) return;
        Send(new()
        {
            ["changelist"] = Changelist,
            ["game_location"] = screen.Object.Name,
            ["avg_frame_rate"] = (int)FpsMeter.AvgFps,
            ["highest_frame_rate"] = (int)FpsMeter.MaxFps,
            ["lowest_frame_rate"] = (int)FpsMeter.MinFps,
        });
    }
}
