using QVX.Serialization;

namespace QVX.SerializationData.Balance.Impl.Notifications;

[Record(RecordModule.Data)]
public enum NotificationGroup
{
    Unknown = 0,
    Retention = 1,
}

public class NotificationConfig : BaseBalance
{
    public NotificationGroup Group { get; set; }
    public int Priority { get; set; }
    public string TitleKey { get; set; } = null!;
    public string TextKey { get; set; } = null!;

    /// <summary>Delay after leaving the game; zero to disable the notification.</summary>
    public TimeSpan Time { get; set; }
}

/// <summary>Reminds players to return to the game. Only notifications of this type are shown.</summary>
public sealed class RetentionNotificationConfig : NotificationConfig;

public static class NotificationExtensions
{
    public static TimeSpan GetNotificationTime(this RetentionNotificationConfig config) => config.Time;
}
