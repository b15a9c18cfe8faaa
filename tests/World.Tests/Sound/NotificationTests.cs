using Q2X.Notifications;
using QVX.SerializationData.Balance.Impl.Notifications;
using Vantra;

namespace QVX.Tests.Audio;

public class NotificationTests
{
    private sealed class FakeNotificationManager : INotificationManager
    {
        public List<Notification> Pending { get; } = [];
        public bool Initialized { get; private set; }
        public void Initialize(params ReadOnlySpan<NotificationChannel> channels) => Initialized = channels.Length == 2;
        public Notification CreateNotification() => new();
        public void ScheduleNotification(Notification notification) => Pending.Add(notification);
        public void DismissAllNotifications() { }
        public void CancelAllNotifications() => Pending.Clear();
    }

    [Fact]
    public void LeavingTheGameSchedulesRemindersAndReturningCancelsThem()
    {
        using var loop = new GameLoop();
        NotificationConfig[]? configs = null;
        var tray = new FakeNotificationManager();
        var controller = new NotificationController(tray, () => configs);
        controller.OnPause(true); // before the balance is loaded
        Assert.Empty(tray.Pending);

        configs =
        [
            new RetentionNotificationConfig { TitleKey = "t", TextKey = "a", Time = TimeSpan.FromHours(24) },
            new NotificationConfig { TitleKey = "t", TextKey = "b", Time = TimeSpan.FromHours(1) },
            new RetentionNotificationConfig { TitleKey = "t", TextKey = "c", Time = TimeSpan.FromHours(72) },
        ];
        controller.Scale = .5f;
        controller.OnPause(true);
        Assert.Equal(["a", "c"], tray.Pending.Select(notification => notification.Body));
        Assert.Equal(12, (tray.Pending[0].DeliveryTime!.Value - DateTime.Now).TotalHours, .1);

        controller.OnPause(false);
        Assert.Empty(tray.Pending);
    }
}
