using QVX.UI.InventoryTicketStorage;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The view of the top bar. Parts that the template does not contain are null.</summary>
public sealed class TopWidgetView : ScreenView<TopWidgetModel>
{
    private const int ShownOfId = 8;

    /// <summary>Localization key of the screen's title.</summary>
    public string TitleKey { get; set; } = "";
    public Label? Title { get; set; }
    public Button? BackButton { get; set; }
    public Button? HomeButton { get; set; }
    public Button? SettingsButton { get; set; }
    public Button? ShopButton { get; set; }

    public SceneObject? UserSection { get; set; }
    public Button? UserButton { get; set; }
    public PlayerAvatar? UserPortrait { get; set; }
    public Label? UserName { get; set; }

    /// <summary>The line below the name, with rank and club, which the main screen sets.</summary>
    public Label? UserLine { get; set; }
    public Label? UserId { get; set; }
    public Button? UserIdButton { get; set; }
    public Label? OvId { get; set; }
    public Button? OvIdButton { get; set; }
    public Button? OvSignInButton { get; set; }
    public TicketStorageItem? StorageItem { get; set; }

    public void Init(TopWidgetPresenter presenter)
    {
        BackButton.AddClick(presenter.OnBackButton);
        HomeButton.AddClick(presenter.OnHomeButton);
        SettingsButton.AddClick(presenter.OnSettingsButton);
        UserButton.AddClick(presenter.OnSettingsButton);
        ShopButton.AddClick(presenter.OnShopButton);
        UserIdButton.AddClick(presenter.CopyUserIdToClipboard);
        OvIdButton.AddClick(presenter.CopyOrvIdToClipboard);
        OvSignInButton.AddClick(presenter.OnOvSignInButton);
    }

    /// <summary>Changes the title, for screens with several tabs.</summary>
    public void SetTitle(string key)
    {
        TitleKey = key;
        Title.Localize(key);
    }

    public override void Repaint(TopWidgetModel model)
    {
        BackButton.SetActiveSafety(model.BackButtonIsVisible);
        Title.Localize(TitleKey.Length > 0 ? TitleKey : model.Title);
        UserSection.SetActiveSafety(model.UserSectionVisible);
        HomeButton.SetActiveSafety(model.UserSectionVisible);
        ShopButton.SetActiveSafety(model.HasShop);
        // Without buttons before it, the title aligns with the panels below.
        if (Title.Exists()) Title.Rect.AnchoredPosition = new((model.BackButtonIsVisible || model.UserSectionVisible ? .5f : -.5f) * TopWidget.BeforeTitle, 0);
        if (model.UserSectionVisible)
        {
            UserPortrait?.Set(model.UserId, model.UserName);
            if (UserName.Exists()) UserName.Text = model.UserName;
            if (UserId.Exists()) UserId.Text = model.UserId;
        }
        RepaintOvInfo(model);
    }

    public void RepaintOvInfo(TopWidgetModel model)
    {
        if (OvId.Exists()) OvId.Text = model.OrvaneId.Length == 0 ? "Orvane ID" : $"Orvane ID: {Shorten(model.OrvaneId)}";
        OvIdButton.SetActiveSafety(model.HasPublisher && model.OrvaneId.Length > 0);
        OvSignInButton.SetActiveSafety(model.HasPublisher && !model.IsOrvaneAccountVerified);
    }

    /// <summary>Returns enough of an id to recognise it. The button copies the full id.</summary>
    private static string Shorten(string id) => id.Length > ShownOfId + 1 ? $"{id[..ShownOfId]}…" : id;
}
