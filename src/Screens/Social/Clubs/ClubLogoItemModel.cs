namespace QVX.UI;

/// <param name="Name">Of the emblem in the balance.</param>
public readonly record struct ClubLogoItemModel(string Name, bool IsSelected);
