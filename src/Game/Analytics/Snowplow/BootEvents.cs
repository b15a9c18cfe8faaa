using System.Globalization;
using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Base of the events that mark the start and the end of a run.</summary>
public abstract class SnowplowVersionEvent : SnowplowEventBase
{
    public override string SchemaVersion => "1-0-0";

    public void Send() => Send(new() { ["changelist"] = Changelist, ["client_version"] = AppConfig.Version });
}

public sealed class SnowplowBootStartEvent : SnowplowVersionEvent
{
    public override string EventName => "boot_start";
}

public sealed class SnowplowBootEndEvent : SnowplowVersionEvent
{
    public override string EventName => "boot_end";
}

public sealed class SnowplowGameEndEvent : SnowplowVersionEvent
{
    public override string EventName => "game_end";
}

/// <summary>The device that the game runs on. Desktops are often named after their owner, so the model is sent instead of the name.</summary>
public sealed class SnowplowClientDeviceEvent : SnowplowEventBase
{
    public override string EventName => "client_device";
    public override string SchemaVersion => "2-0-1";

    public void Send() => Send(new()
    {
        ["changelist"] = Changelist,
        ["device_name"] = Device.Model,
        ["device_type"] = Device.Type,
        ["manufacturer"] = Device.Model,
        ["operating_system"] = Extentions.GetOperatingSystemName(),
        ["operating_system_version"] = Device.System,
        ["timezone_offset"] = TimeZoneInfo.Local.BaseUtcOffset.Hours.ToString(CultureInfo.InvariantCulture),
        ["user_language"] = CultureInfo.CurrentCulture.TwoLetterISOLanguageName,
        ["graphics_device_name"] = Device.GraphicsName,
        ["graphics_device_type"] = Device.GraphicsApi,
        ["graphics_device_vendor"] = Device.GraphicsVendor,
        ["graphics_memory_size"] = Device.GraphicsMemoryMegabytes,
        ["graphics_shader_level"] = Device.ShaderLevel,
        ["hardware_version"] = Device.Id,
        ["processor_count"] = Device.ProcessorCount,
        ["processor_frequency"] = Device.ProcessorMegahertz,
        ["processor_name"] = Device.ProcessorName,
        ["system_memory_size"] = Device.MemoryMegabytes,
    });
}

/// <summary>Sent once per run, when the player has reached the first race or the title page.</summary>
public sealed class SnowplowGameStartEvent : SnowplowEventBase
{
    private const int MaxLoadSeconds = 10_000;

    public SnowplowGameStartEvent()
    {
        On<string>(static handler => TutorialTrigger.TutorialTriggered += handler, static handler => TutorialTrigger.TutorialTriggered -= handler, step =>
        {
            if (step == nameof(CustomTriggerId.RaceIntroWelcome)) SendOnce(isFirstBoot: true);
        });
        On(static handler => Screens.Changed += handler, static handler => Screens.Changed -= handler, () =>
        {
            if (Screens.CurrentScreen is LoginScreen) SendOnce(isFirstBoot: false);
        });
    }

    public override string EventName => "game_start";
    public override string SchemaVersion => "3-0-0";

    private void SendOnce(bool isFirstBoot)
    {
        Dispose();
        Send(new()
        {
            ["changelist"] = Changelist,
            ["client_version"] = AppConfig.Version,
            ["load_time"] = (int)Math.Min(GameTime.UnscaledNow, MaxLoadSeconds),
            ["first_boot"] = isFirstBoot,
        });
    }
}
