using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows an explanation with one or more paragraphs.</summary>
public sealed class InfoListPopup : BaseScreen<InfoListPopup>
{
    private readonly UIPool<Label> _items = new();
    private readonly Label _title = new();

    public static Task Open(string title, string message) => Open(title, [message]);

    /// <summary>Completes when the popup is shown. Does nothing without paragraphs.</summary>
    public static async Task Open(string title, IReadOnlyList<string>? messages)
    {
        if (messages is null or { Count: 0 }) return;
        Screen._title.Localize(title);
        ShowItems(Screen, messages);
        await Open();
    }

    private static void ShowItems(InfoListPopup popup, IReadOnlyList<string> messages) =>
        popup._items.Rebuild(messages, static (label, message, _) => label.Localize(message));

    private void OnClose()
    {
        if (Screens.CurrentScreen == this) Close().Forget();
    }

    [Address("Screens/InfoListPopup")]
    private static SceneObject Template() => new InfoListPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build() => PopupFrame.Build(
        new("InfoList") { this },
        PopupFrame.Head(_title, new Button().AddClick(OnClose)),
        new SceneObject("paragraphs") { new Column { Stretches = true, Spacing = 20 }, _items.First(static () => PopupFrame.Text(new())) },
        PopupFrame.Answer(new Button { Role = Style.Primary }.AddClick(OnClose), "lbl_ok_btn"));
}
