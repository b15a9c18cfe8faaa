using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks for a text. Every opening gives one answer: the text, or an empty one when the player left it.</summary>
public sealed class TextEntryPopup : BaseScreen<TextEntryPopup>
{
    private Action<string>? _onResult;

    [Authored] public required Label Title { get; set; }
    [Authored] public required InputField Field { get; set; }
    [Authored] public required Button CloseButton { get; set; }
    [Authored] public required Button DoneButton { get; set; }

    /// <param name="title">Key.</param>
    /// <param name="configure">What the field takes.</param>
    public static void Open(string title, string text, Action<InputField> configure, Action<string> onResult)
    {
        Screen.Answer(""); // whoever asked before
        Screen._onResult = onResult;
        Screen.Title.Localize(title);
        configure(Screen.Field);
        Screen.Field.SetSilently(text);
        Screen.OpenAndUse().Forget();
    }

    protected internal override void OnLeftStack() => Answer("");

    protected override void OnWake()
    {
        Field.Sent += _ => Done();
        DoneButton.SetAction(Done);
        CloseButton.SetAction(() => Close().Forget());
    }

    private async Task OpenAndUse()
    {
        await Open();
        if (Screens.CurrentScreen == this) Field.Use();
    }

    private void Done()
    {
        var text = Field.Text;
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
    private static SceneObject Template()
    {
        Label title = new();
        var field = new InputField();
        Button close = new(), done = new() { Role = Style.Primary };
        var popup = PopupFrame.Build(
            new("TextEntry")
            {
                new TextEntryPopup { Options = { OpenAsPopup = true }, Title = title, Field = field, CloseButton = close, DoneButton = done },
            },
            PopupFrame.Head(title, close),
            new SceneObject("field") { Place.Size(height: 64), field },
            PopupFrame.Answers(null, done));
        done.Localize("lbl_ok_btn");
        return popup;
    }
}
