using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Opens the terms when the player clicks the link "ToS" in the label of the same object.</summary>
public sealed class LinkToTermsOfService : UiComponent, IPointerClick
{
    public const string LinkId = "ToS";

    /// <summary>Opens the terms on the publisher's site, or those in the game if there are none or no browser opens.</summary>
    public static void Open()
    {
        if (Services.GameUrls.TermsOfServicesUrl is not { Length: > 0 } address || !Desktop.Open(address)) HelpPages.OpenTerms();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (Get<Label>()?.LinkAt(e.Position) is { Id: LinkId }) Open();
    }
}
