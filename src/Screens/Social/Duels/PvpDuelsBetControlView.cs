using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>One answer in the betting, 436×304: an amount, which may be set, and the button that stakes it.</summary>
public sealed class PvpDuelsBetControlView : UiComponent
{
    private const double IncreasedStepResetDelay = .1, CountChangeStepIncreaseInterval = .5;

    /// <summary>So many times itself is added to the step.</summary>
    private const int CountChangeStepIncreaseStep = 2;

    private int _minCount, _maxCount, _currentBet, _step;
    private double _lastTimeValueChanged, _continuousSeconds;
    private string _headerKey = "";
    private ItemAmount _stake = ItemAmount.None;
    private Action<int>? _onAction;

    [Authored] public Label HeaderText { get; private set; } = null!;
    [Authored] public SceneObject Stepper { get; private set; } = null!;
    [Authored] public UIPressAndHoldButton MinusButton { get; private set; } = null!;
    [Authored] public UIPressAndHoldButton PlusButton { get; private set; } = null!;
    [Authored] public UIPrice StepperAmount { get; private set; } = null!;
    [Authored] public BetAmountField Field { get; private set; } = null!;
    [Authored] public UIPrice FixedAmount { get; private set; } = null!;
    [Authored] public Button ActionButton { get; private set; } = null!;

    public int CurrentBet => _currentBet;

    public SceneObject Build(string name, RectTransform place)
    {
        (MinusButton, PlusButton, StepperAmount, FixedAmount, ActionButton, Field) = (new(), new(), new(), new(), new(), new());
        HeaderText = new() { Role = Style.RowTitle, Align = Align.Center, Fit = TextFit.Shrink };
        Stepper = UI.Stepper.Build(Place.At(28, 84, 380, 64), MinusButton, PlusButton,
            new SceneObject("field") { Place.Fill(), Field, StepperAmount.Build(Place.Fill(), Style.MediumAmount, Align.Center) });
        return new(name)
        {
            place, this, new Panel(), new SceneObject("header") { Place.At(28, 24, 380, 40), HeaderText, new Localized() },
            Stepper, FixedAmount.Build(Place.At(28, 84, 380, 64), Style.Amount, Align.Center),
            new SceneObject("action") { Place.At(38, 184, 360, 88), ActionButton, new Localized() },
        };
    }

    /// <summary>An amount that is as it is.</summary>
    public void ShowStake(string headerKey, ItemAmount stake, string actionKey, bool isMain, Action onAction)
    {
        Show(headerKey, actionKey, isMain, _ => onAction());
        Stepper.SetActive(false);
        FixedAmount.Object.SetActive(true);
        FixedAmount.DisplayAmount(stake.Item, stake.Amount);
        ActionButton.IsInteractable = true;
    }

    /// <summary>An amount from the least to the most that both can pay. Where that is nothing, there is nothing to set.</summary>
    public void ShowRaise(string headerKey, ItemAmount most, int least, Action<int> onAction)
    {
        Show(headerKey, "lbl_duel_raise_btn", false, onAction);
        (_stake, _minCount, _maxCount, _currentBet, _step) = (most, least, (int)most.Amount, least, least);
        var canRaise = _maxCount >= _minCount;
        Stepper.SetActive(canRaise);
        FixedAmount.Object.SetActive(false);
        ActionButton.IsInteractable = canRaise;
        if (canRaise) Change(0);
        else HeaderText.Localize("lbl_duel_allin");
    }

    protected override void OnWake()
    {
        MinusButton.OnButtonTriggered += _ => DecreaseBet();
        PlusButton.OnButtonTriggered += _ => IncreaseBet();
        MinusButton.Get<Button>()!.IsSkippedByKeys = PlusButton.Get<Button>()!.IsSkippedByKeys = true; // to the sides lie the other answers
        Field.Stepped += side =>
        {
            if (side > 0) IncreaseBet();
            else DecreaseBet();
        };
        ActionButton.SetAction(() => _onAction?.Invoke(_currentBet));
    }

    /// <summary>Held, the amount runs ever faster.</summary>
    protected override void Update()
    {
        if (GameTime.UnscaledNow - _lastTimeValueChanged > IncreasedStepResetDelay)
        {
            (_step, _continuousSeconds) = (_minCount, 0);
            return;
        }
        _continuousSeconds += GameTime.UnscaledDelta;
        if (_continuousSeconds <= CountChangeStepIncreaseInterval) return;
        _continuousSeconds -= CountChangeStepIncreaseInterval;
        _step += _step * CountChangeStepIncreaseStep;
    }

    private void Show(string headerKey, string actionKey, bool isMain, Action<int> onAction)
    {
        (_headerKey, _onAction) = (headerKey, onAction);
        HeaderText.Localize(headerKey);
        ActionButton.Role = isMain ? Style.Primary : Style.Secondary;
        ActionButton.Localize(actionKey);
    }

    private void IncreaseBet() => Change(_step);
    private void DecreaseBet() => Change(-_step);

    private void Change(int by)
    {
        if (by != 0) _lastTimeValueChanged = GameTime.UnscaledNow;
        _currentBet = (int)Math.Clamp((long)_currentBet + by, _minCount, _maxCount);
        StepperAmount.DisplayAmount(_stake.Item, _currentBet);
        HeaderText.Localize(_currentBet == _maxCount ? "lbl_duel_allin" : _headerKey);
        MinusButton.Get<Button>()!.IsInteractable = _currentBet > _minCount;
        PlusButton.Get<Button>()!.IsInteractable = _currentBet < _maxCount;
    }
}
