using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A popup with a text and a list of what the player gets. A popup of this family is a class with an opener, a presenter and
/// one line of template:
/// <code>[Address("Screens/GiftPopup")] static SceneObject Template() => new GiftPopup().Build();</code>
/// </summary>
public abstract class RewardPopup<TScreen, TPresenter> : ScreenPresenter<TScreen, RewardPopupModel, RewardPopupView, TPresenter>
    where TScreen : RewardPopup<TScreen, TPresenter>
    where TPresenter : RewardPopupPresenter, new()
{
    /// <summary>Builds the template of each popup of this family.</summary>
    protected SceneObject Build()
    {
        Options.OpenAsPopup = true;
        var tree = new RewardPopupView().Init(Presenter);
        tree.Name = GetType().Name;
        tree.Add(this);
        return tree;
    }
}

public sealed class RewardPopupModel
{
    /// <summary>Both texts are already localised.</summary>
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

    /// <summary>An override calls this first, then adds the texts.</summary>
    public override Task UpdateModel()
    {
        (Model.RewardItems, Model.ShowClaimButton) = (_rewardItems, false);
        return Task.CompletedTask;
    }

    public virtual void OnClickClose() { }
    public virtual void OnClickClaim() { }
}

public sealed class RewardPopupView : ScreenView<RewardPopupModel, RewardPopupPresenter>
{
    private readonly Label _headerText = new(), _descriptionText = new();
    private readonly UIPool<RewardItemView> _rewardItems = new();
    private SceneObject _answers = null!;

    public Button ClaimButton { get; } = new() { Role = Style.Primary };

    protected override SceneObject Build()
    {
        _answers = PopupFrame.Answer(ClaimButton.AddClick(Presenter.OnClickClaim), "lbl_claim_btn");
        return PopupFrame.Build(
            new("reward") { this },
            PopupFrame.Head(_headerText, new Button().AddClick(Presenter.OnClickClose)),
            PopupFrame.Text(_descriptionText),
            new("rewards") { new Column { Spacing = 12, Stretches = true }, _rewardItems.First(static () => new RewardItemView().Build()) },
            _answers);
    }

    public override void Repaint(RewardPopupModel model)
    {
        (_headerText.Text, _descriptionText.Text) = (model.HeaderText, model.DescriptionText);
        _descriptionText.Object.SetActive(model.DescriptionText is not "");
        _rewardItems.Rebuild(model.RewardItems, static (row, amount, _) => row.Repaint(amount));
        _answers.SetActive(model.ShowClaimButton);
    }
}

/// <summary>The name and amount of a reward.</summary>
public sealed class RewardItemView : UiComponent
{
    private readonly Label _itemTitleText = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    private readonly UIPrice _itemPrice = new();

    public SceneObject Build() => new("reward")
    {
        Place.Size(height: 84), this, new Panel { Role = Style.Field },
        new SceneObject("title") { Place.Fill(28, 0, 240), _itemTitleText },
        _itemPrice.Build(Place.At(28, 14, 220, 56, Align.TopRight), Style.SmallAmount, Align.MiddleRight),
    };

    public void Repaint(ItemAmount amount)
    {
        _itemTitleText.Text = amount.Item?.TitleId.Localize() ?? "";
        _itemPrice.DisplayAmount(amount.Item, amount.Amount);
    }
}
