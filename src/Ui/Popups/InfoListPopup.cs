using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Explains something in a few paragraphs.</summary>
public sealed class InfoListPopup : BaseScreen<InfoListPopup>
{
    private readonly UIPool<Label> _items = new();
    private readonly Label _title = new();
    private List<Button> _buttonsClose = null!;

    /// <summary>The first paragraph; the others are copies.</summary>
    public Label Description { get; } = new();

    public static Task Open(string title, string message) => Open(title, [message]);

    /// <summary>Completes when it is shown; without a paragraph nothing is.</summary>
    public static async Task Open(string title, IReadOnlyList<string>? messages)
    {
        if (messages is null or { Count: 0 }) return;
        Screen._title.Localize(title);
        ShowItems(Screen, messages);
        await Open();
    }

    private static void ShowItems(InfoListPopup popup, IReadOnlyList<string> messages) =>
        popup._items.Rebuild(messages, popup.Description, static (label, message, _) => label.Localize(message));

    protected override void OnWake()
    {
        foreach (var button in _buttonsClose) button.SetAction(OnClose);
    }

    private void OnClose()
    {
        if (Screens.CurrentScreen == this) Close().Forget();
    }

    [Address("Screens/InfoListPopup")]
    private static SceneObject Template() => new InfoListPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Button close = new(), ok = new() { Role = Style.Primary };
        _buttonsClose = [ close, ok ];
        var popup = PopupFrame.Build(
            new("InfoList") { this },
            PopupFrame.Head(_title, close),
            new SceneObject("paragraphs") { new Column { Stretches = true, Spacing = 20 }, PopupFrame.Text(Description) },
            PopupFrame.Answers(null, ok));
        ok.Localize("lbl_ok_btn");
        return popup;
    }
}
