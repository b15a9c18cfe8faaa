namespace Vantra.Ui;

/// <summary>How a text was drawn, for tools that find translations which are too long.</summary>
/// <param name="Text">As shown, with a line end after each line.</param>
/// <param name="Scale">Scale relative to the size of its text style.</param>
public readonly record struct DrawnText(string Text, float Scale, bool IsCut, bool BreaksWord, bool LacksSign);
