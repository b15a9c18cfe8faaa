using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks for a text. Each opening calls back once: with the text, or with an empty one when the player cancels.</summary>
public sealed class TextEntryPopup : BaseScreen<TextEntryPopup>
{
    private Action<string>? _onResult;

    private readonly Label _title = new();
    private InputField _field = null!;
    private readonly Button _closeButton = new();
    private readonly Button _doneButton = new() { Role = Style.Primary };

    /// <param name="title">Localization key.</param>
    /// <param name="configure">Sets which input the field accepts.</param>
    public static void Open(string title, string text, Action<InputField> configure, Action<string> onResult)
    {
        Screen.Answer(""); // cancels a pending request
        Screen._onResult = onResult;
        Screen._title.Localize(title);
        configure(Screen._field);
        Screen._field.SetSilently(text);
        Screen.OpenAndFocus().Forget();
    }

    protected internal override void OnLeftStack() => Answer("");

    protected override void OnWake()
    {
        _field.Submitted += _ => Done();
        _doneButton.SetAction(Done);
        _closeButton.SetAction(() => Close().Forget());
    }

    private async Task OpenAndFocus()
    {
        await Open();
        if (Screens.CurrentScreen == this) _field.Focus();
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
