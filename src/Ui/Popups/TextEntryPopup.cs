using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks for a text. Every opening gives one answer: the text, or an empty one when the player left it.</summary>
public sealed class TextEntryPopup : BaseScreen<TextEntryPopup>
{
    private Action<string>? _onResult;

    private readonly Label _title = new();
    private InputField _field = null!;
    private readonly Button _closeButton = new();
    private readonly Button _doneButton = new() { Role = Style.Primary };

    /// <param name="title">Key.</param>
    /// <param name="configure">What the field takes.</param>
    public static void Open(string title, string text, Action<InputField> configure, Action<string> onResult)
    {
        Screen.Answer(""); // whoever asked before
        Screen._onResult = onResult;
        Screen._title.Localize(title);
        configure(Screen._field);
        Screen._field.SetSilently(text);
        Screen.OpenAndUse().Forget();
    }

    protected internal override void OnLeftStack() => Answer("");

    protected override void OnWake()
    {
        _field.Sent += _ => Done();
        _doneButton.SetAction(Done);
        _closeButton.SetAction(() => Close().Forget());
    }

    private async Task OpenAndUse()
    {
        await Open();
        if (Screens.CurrentScreen == this) _field.Use();
    }

    private void Done()
    {
        var text = _field.Text;
        Close().Forget();
        Answer(text);
    }

    private void Answer(string text)
    {
        var onResult = _onResult;
        _onResult = null;
        onResult.Fire(text);
    }

    [Address("Screens/TextEntryPopup")]
    private static SceneObject Template() => new TextEntryPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        _field = new InputField();
        return PopupFrame.Build(
            new("TextEntry") { this },
            PopupFrame.Head(_title, _closeButton),
            new SceneObject("field") { Place.Size(height: 64), _field },
            PopupFrame.Answer(_doneButton, "lbl_ok_btn"));
    }
}
