using QVX.SerializationData.Balance.Impl.Notifications;
using Vantra;
using Vantra.Ui;

namespace Q2X.Notifications;

/// <summary>Reminds a player who has been away for a while. No notification is scheduled while the game is in use.</summary>
public sealed class NotificationController
{
    private readonly INotificationManager _manager;
    private readonly Func<IEnumerable<NotificationConfig>?> _configs;

    /// <param name="configs">Returns the notifications of the balance, or null while it is not loaded.</param>
    public NotificationController(INotificationManager manager, Func<IEnumerable<NotificationConfig>?> configs)
    {
        (_manager, _configs) = (manager, configs);
        InitializeIfNeed();
        CancelAllNotifications();
    }

    public readonly record struct ScheduleNotify(NotificationConfig Config, TimeSpan TimeOffset);

    /// <summary>Factor on all delays.</summary>
    public float Scale { get; set; } = 1;

    public void OnPause(bool pause)
    {
        CancelAllNotifications();
        if (!pause) return;
        var notifications = PrepareNotifications();
        Log.Debug($"Schedule notifications: {notifications.Count}");
        ScheduleNotifications(notifications);
    }

    public void InitializeIfNeed()
    {
        if (_manager.Initialized) return;
        Log.Debug("Initialize notifications...");
        _manager.Initialize([.. Enum.GetNames<NotificationGroup>().Select(name => new NotificationChannel(name, name, name))]);
    }

    public void CancelAllNotifications()
    {
        _manager.DismissAllNotifications();
        _manager.CancelAllNotifications();
    }

    public List<ScheduleNotify> PrepareNotifications()
    {
        var notifications = new List<ScheduleNotify>();
        foreach (var config in _configs() ?? [])
        {
            var delay = config is RetentionNotificationConfig retention ? retention.GetNotificationTime() : TimeSpan.Zero;
            if (delay == TimeSpan.Zero) continue;
            if (!Maths.Approximately(Scale, 1)) delay = TimeSpan.FromTicks((long)(Scale * delay.Ticks));
            notifications.Add(new(config, delay));
        }
        return notifications;
    }

    public void ScheduleNotifications(List<ScheduleNotify> notifications)
    {
        foreach (var (config, delay) in notifications)
        {
            _manager.ScheduleNotification(ConfigureNotification(_manager.CreateNotification(), config, delay));
            Log.Debug($"Notification {config.Name} scheduled at {delay}");
        }
    }

    public static Notification ConfigureNotification(Notification notification, NotificationConfig config, TimeSpan offset)
    {
        (notification.Title, notification.Body) = (Locales.Localize(config.TitleKey), Locales.Localize(config.TextKey));
        (notification.DeliveryTime, notification.LargeIcon, notification.SmallIcon) = (DateTime.Now + offset, "large_icon", "small_icon");
        return notification;
    }
}
