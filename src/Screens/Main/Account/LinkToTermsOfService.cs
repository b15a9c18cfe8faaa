using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Beside a label whose text holds the link "ToS": leads from there to the terms.</summary>
public sealed class LinkToTermsOfService : UiComponent, IPointerClick
{
    public const string LinkId = "ToS";

    /// <summary>Those of the publisher's site, where there are any and a browser shows them.</summary>
    public static void Open()
    {
        if (Services.GameUrls.TermsOfServicesUrl is not { Length: > 0 } address || !Desktop.Open(address)) HelpPages.OpenTerms();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (Get<Label>()?.LinkAt(e.Position) is { Id: LinkId }) Open();
    }
}
