using Vantra;

namespace Q2X.Notifications;

public sealed record Notification
{
    public string Title { get; set; } = "";
    public string Body { get; set; } = "";
    /// <summary>Local time; null delivers at once.</summary>
    public DateTime? DeliveryTime { get; set; }
    public string? SmallIcon { get; set; }
    public string? LargeIcon { get; set; }
}

public sealed record NotificationChannel(string Id, string Name, string Description);

/// <summary>Notifications by the device to a player who is not in the game.</summary>
public interface INotificationManager
{
    bool Initialized { get; }
    void Initialize(params ReadOnlySpan<NotificationChannel> channels);
    Notification CreateNotification();
    void ScheduleNotification(Notification notification);

    /// <summary>Removes notifications that are visible.</summary>
    void DismissAllNotifications();

    /// <summary>Cancels notifications that are scheduled.</summary>
    void CancelAllNotifications();
}

/// <summary>Notifications of a desktop, which appear only while the game runs.</summary>
public sealed class DesktopNotificationManager : INotificationManager
{
    private CancellationTokenSource _pending = new();

    public bool Initialized { get; private set; }

    public void Initialize(params ReadOnlySpan<NotificationChannel> channels) => Initialized = true;
    public Notification CreateNotification() => new();
    public void ScheduleNotification(Notification notification) => _ = Deliver(notification, _pending.Token);

    /// <summary>Does nothing, because the desktop removes them by itself.</summary>
    public void DismissAllNotifications() { }

    public void CancelAllNotifications()
    {
        _pending.Cancel();
        _pending = new();
    }

    private static async Task Deliver(Notification notification, CancellationToken cancelled)
    {
        var delay = notification.DeliveryTime - DateTime.Now ?? TimeSpan.Zero;
        try
        {
            if (delay > TimeSpan.Zero) await Task.Delay(delay, cancelled);
            Desktop.Notify(notification.Title, notification.Body);
        }
        catch (OperationCanceledException) { } // the player is back
    }
}
