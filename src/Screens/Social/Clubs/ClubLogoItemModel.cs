namespace QVX.UI;

/// <param name="Name">The emblem's name in the balance.</param>
public readonly record struct ClubLogoItemModel(string Name, bool IsSelected);
