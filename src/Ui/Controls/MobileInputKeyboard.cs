using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Mobile;

/// <summary>Lets the player type a text where the screen has no field: a desktop has no keyboard to show, so a popup asks.</summary>
public sealed class MobileInputKeyboard : UiComponent
{
    [Authored] public FieldContent TypeKeyboard { get; set; }
    [Authored] public bool Multiline { get; set; }

    /// <summary>Most signs; 0 for any number.</summary>
    [Authored] public int CharacterLimit { get; set; }

    /// <summary>Key of what stands in the empty field; also the popup's title.</summary>
    [Authored] public string TextPlaceholder { get; set; } = "";

    /// <param name="onResult">Gets the text, or an empty one when the player left.</param>
    /// <param name="text">What stands there at first.</param>
    public void Show(Action<string>? onResult, string text) => TextEntryPopup.Open(TextPlaceholder, text, Configure, onResult.Fire);

    public void SetLimit(int maxChatMessageSymbols) => CharacterLimit = maxChatMessageSymbols;

    private void Configure(InputField field)
    {
        (field.Content, field.HasManyLines, field.Limit) = (TypeKeyboard, Multiline, CharacterLimit);
        field.Placeholder = TextPlaceholder.Length > 0 ? TextPlaceholder.Localize() : "";
    }
}
