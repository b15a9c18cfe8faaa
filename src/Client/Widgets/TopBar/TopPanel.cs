using Vantra.Ui;

namespace QVX.UI;

/// <summary>Marks the object that contains a screen's top bar.</summary>
public sealed class TopPanel : UiComponent;
