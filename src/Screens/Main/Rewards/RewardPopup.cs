using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A popup with a text and a list of what the player gets. A popup of this family is a class with an opener, a presenter and
/// one line of template:
/// <code>[Address("Screens/GiftPopup")] static SceneObject Template() => RewardPopupTemplate.Build(new GiftPopup());</code>
/// </summary>
public abstract class RewardPopup<TScreen, TPresenter> : ScreenPresenter<TScreen, RewardPopupModel, RewardPopupView, TPresenter>
    where TScreen : RewardPopup<TScreen, TPresenter>
    where TPresenter : RewardPopupPresenter, new()
{
    protected override void OnWake() => View!.Init(Presenter);

    protected override Task AsyncActivate() => RepaintAsyncTask();
}

public sealed class RewardPopupModel
{
    /// <summary>Both stand as they are.</summary>
    public string HeaderText { get; set; } = "";
    public string DescriptionText { get; set; } = "";
    public ItemArray RewardItems { get; set; } = [];
    public bool ShowClaimButton { get; set; }
}

public abstract class RewardPopupPresenter : Presenter<RewardPopupModel>
{
    /// <summary>Set by the popup's opener.</summary>
    protected ItemArray _rewardItems = [];

    public void Setup(ItemArray rewardItems) => _rewardItems = rewardItems;

    /// <summary>First in an override, which adds the texts.</summary>
    public override Task UpdateModel()
    {
        (Model.RewardItems, Model.ShowClaimButton) = (_rewardItems, false);
        return Task.CompletedTask;
    }

    public virtual void OnClickClose() { }
    public virtual void OnClickClaim() { }
}

public sealed class RewardPopupView : ScreenView<RewardPopupModel>
{
    private readonly UIPool<RewardItemView> _rewardItems = new();

    [Authored] public required Button CloseButton { get; init; }
    [Authored] public required Label HeaderText { get; init; }
    [Authored] public required Label DescriptionText { get; init; }
    [Authored] public required RewardItemView RewardItemView { get; init; }
    [Authored] public required Button ClaimButton { get; init; }
    [Authored] public required SceneObject Answers { get; init; }

    public void Init(RewardPopupPresenter presenter)
    {
        CloseButton.SetAction(presenter.OnClickClose);
        ClaimButton.SetAction(presenter.OnClickClaim);
    }

    public override void Repaint(RewardPopupModel model)
    {
        (HeaderText.Text, DescriptionText.Text) = (model.HeaderText, model.DescriptionText);
        _rewardItems.Rebuild(model.RewardItems, RewardItemView, static (row, amount, _) => row.Repaint(amount));
        Answers.SetActive(model.ShowClaimButton);
    }
}

/// <summary>What it is, and how much of it.</summary>
public sealed class RewardItemView : UiComponent
{
    [Authored] public Label ItemTitleText { get; private set; } = null!;
    [Authored] public UIPrice ItemPrice { get; private set; } = null!;

    public SceneObject Build()
    {
        (ItemTitleText, ItemPrice) = (new() { Role = Style.RowTitle, Fit = TextFit.Shrink }, new());
        return new("reward")
        {
            Place.Size(height: 84), this, new Panel { Role = Style.Field },
            new SceneObject("title") { Place.Fill(28, 0, 240), ItemTitleText },
            ItemPrice.Build(Place.At(28, 14, 220, 56, Align.TopRight), Style.SmallAmount, Align.MiddleRight),
        };
    }

    public void Repaint(ItemAmount amount)
    {
        ItemTitleText.Text = amount.Item?.TitleId.Localize() ?? "";
        ItemPrice.DisplayAmount(amount.Item, amount.Amount);
    }
}

public static class RewardPopupTemplate
{
    public static SceneObject Build(BaseScreen popup)
    {
        Label header = new(), description = new();
        Button close = new(), claim = new() { Role = Style.Primary };
        var row = new RewardItemView();
        var answers = PopupFrame.Answers(null, claim);
        claim.Localize("lbl_claim_btn");
        popup.Options.OpenAsPopup = true;
        return PopupFrame.Build(
            new(popup.GetType().Name)
            {
                popup,
                new RewardPopupView { HeaderText = header, DescriptionText = description, CloseButton = close, ClaimButton = claim, RewardItemView = row, Answers = answers },
            },
            PopupFrame.Head(header, close),
            PopupFrame.Text(description),
            new("rewards") { new Column { Spacing = 12, Stretches = true }, row.Build() },
            answers);
    }
}
