using System.Globalization;

namespace Vantra.Ui;

/// <summary>A text with a caret and a selection. It is edited by whole characters as people see them: an emoji is one.</summary>
internal sealed class TextEditing
{
    public string Text { get; private set; } = "";
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; equal to the caret when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int SelectionStart => Math.Min(Caret, Anchor);
    public int SelectionEnd => Math.Max(Caret, Anchor);
    public bool HasSelection => Caret != Anchor;
    public string Selection => Text[SelectionStart..SelectionEnd];

    /// <summary>Maximum number of characters, as people count them; 0 for no limit.</summary>
    public int Limit { get; set; }

    public static int Count(string text) => new StringInfo(text).LengthInTextElements;

    /// <summary>Replaces the text; the caret goes to its end.</summary>
    public void Set(string text) => (Text, Caret, Anchor) = (text, text.Length, text.Length);

    public void Insert(string text)
    {
        if (Limit > 0)
        {
            var room = Limit - Count(Text) + Count(Selection);
            if (Count(text) > room) text = room <= 0 ? "" : new StringInfo(text).SubstringByTextElements(0, room);
        }
        var start = SelectionStart;
        Text = Text[..start] + text + Text[SelectionEnd..];
        Caret = Anchor = start + text.Length;
    }

    /// <summary>Removes the selection, or else the character or word beside the caret.</summary>
    public void Delete(int direction, bool isWord)
    {
        if (!HasSelection) Move(direction, isWord, selects: true);
        Insert("");
    }

    public void Move(int direction, bool isWord, bool selects)
    {
        if (HasSelection && !selects) MoveTo(direction < 0 ? SelectionStart : SelectionEnd, false);
        else MoveTo(isWord ? WordFrom(direction) : CharacterFrom(direction), selects);
    }

    public void MoveTo(int place, bool selects)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!selects) Anchor = Caret;
    }

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    private int CharacterFrom(int direction)
    {
        if (direction > 0) return Caret + StringInfo.GetNextTextElementLength(Text, Caret);
        var starts = StringInfo.ParseCombiningCharacters(Text);
        return starts.LastOrDefault(start => start < Caret);
    }

    /// <summary>Returns the position beyond spaces and then a word.</summary>
    private int WordFrom(int direction)
    {
        var place = Caret;
        while (Has(place) && char.IsWhiteSpace(At(place))) place += direction;
        while (Has(place) && !char.IsWhiteSpace(At(place))) place += direction;
        return place;

        bool Has(int at) => direction > 0 ? at < Text.Length : at > 0;
        char At(int at) => Text[direction > 0 ? at : at - 1];
    }
}
