using Vantra.Ui;

namespace QVX.UI;

/// <summary>Marks the object that keeps the top of a screen.</summary>
public sealed class TopPanel : UiComponent;
