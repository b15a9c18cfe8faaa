namespace Vantra.Ui;

/// <summary>How a text came out, for programs that look for languages that find no room.</summary>
/// <param name="Text">As it is seen, with a line end behind each line.</param>
/// <param name="Scale">Share of the size that its role gives it.</param>
public readonly record struct DrawnText(string Text, float Scale, bool IsCut, bool BreaksWord, bool LacksSign);
