using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Mobile;

/// <summary>Lets the player enter a text without a field on the screen. On desktops, which have no on-screen keyboard, it opens a popup.</summary>
public sealed class MobileInputKeyboard : UiComponent
{
    [Authored] public FieldContent TypeKeyboard { get; set; }
    [Authored] public bool Multiline { get; set; }

    /// <summary>Maximum number of characters; 0 for no limit.</summary>
    [Authored] public int CharacterLimit { get; set; }

    /// <summary>Localization key of the placeholder text, which is also the popup's title.</summary>
    [Authored] public string TextPlaceholder { get; set; } = "";

    /// <param name="onResult">Called with the text, or with an empty one when the player cancels.</param>
    /// <param name="text">The initial text.</param>
    public void Show(Action<string>? onResult, string text) => TextEntryPopup.Open(TextPlaceholder, text, Configure, onResult.Fire);

    public void SetLimit(int maxChatMessageSymbols) => CharacterLimit = maxChatMessageSymbols;

    private void Configure(InputField field)
    {
        (field.Content, field.IsMultiline, field.Limit) = (TypeKeyboard, Multiline, CharacterLimit);
        field.Placeholder = TextPlaceholder.Length > 0 ? TextPlaceholder.Localize() : "";
    }
}
