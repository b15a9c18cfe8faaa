using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>An answer in the betting, 436×304: an amount, which may be adjustable, and the button that stakes it.</summary>
public sealed class PvpDuelsBetControlView : UiComponent
{
    private const double IncreasedStepResetDelay = .1, CountChangeStepIncreaseInterval = .5;

    /// <summary>How many times its own size is added to the step at each interval while a button is held.</summary>
    private const int CountChangeStepIncreaseStep = 2;

    private readonly UIPressAndHoldButton _minusButton = new(), _plusButton = new();
    private readonly UIPrice _stepperAmount = new();
    private readonly BetAmountField _field = new();
    private readonly UIPrice _fixedAmount = new();

    private int _minCount, _maxCount, _currentBet, _currentCountChangeStep;
    private double _lastTimeValueChanged, _continuousSeconds;
    private Item? _currentItem;

    public Label HeaderText { get; } = new() { Role = Style.RowTitle, Align = Align.Center, Fit = TextFit.Shrink };
    public SceneObject Stepper { get; private set; } = null!;
    public Button ActionButton { get; private set; } = null!;

    /// <summary>Raised with the selected amount.</summary>
    public event Action<int>? OnActionButtonClicked;

    /// <summary>Localization key of the title; <see cref="MaxValueHeaderTextKey"/> replaces it at the maximum.</summary>
    public string MinValueHeaderTextKey { get; init; } = "";
    public string MaxValueHeaderTextKey { get; init; } = "lbl_duel_allin";
    public string ActionKey { get; init; } = "";

    /// <summary>Whether it is the most usual of the three answers.</summary>
    public bool IsMain { get; init; }

    public SceneObject Build(string name, RectTransform place)
    {
        ActionButton = new() { Role = IsMain ? Style.Primary : Style.Secondary, RestsAtFirst = true };
        Stepper = UI.Stepper.Build(Place.At(28, 84, 380, 64), _minusButton, _plusButton,
            new SceneObject("field") { Place.Fill(), _field, _stepperAmount.Build(Place.Fill(), Style.MediumAmount, Align.Center) });
        return new(name)
        {
            place, this, new Panel(), new UiGroup(), new SceneObject("header") { Place.At(28, 24, 380, 40), HeaderText, new Localized(MinValueHeaderTextKey) },
            Stepper, _fixedAmount.Build(Place.At(28, 84, 380, 64), Style.Amount, Align.Center),
            new SceneObject("action") { Place.At(38, 184, 360, 88), ActionButton, new Localized(ActionKey) },
        };
    }

    /// <summary>Shows a fixed amount.</summary>
    public void SetAmount(ItemAmount stake)
    {
        SetResourceItem(stake.Item, (int)stake.Amount);
        Stepper.SetActive(false);
        _fixedAmount.DisplayAmount(stake.Item, stake.Amount);
    }

    /// <summary>Lets the player choose an amount up to the most that both can pay. Disabled if that is less than the minimum.</summary>
    public void SetRange(ItemAmount most, int least)
    {
        SetResourceItem(most.Item, least);
        SetMaxValue(most.Amount);
        _fixedAmount.Object.SetActive(false);
        SetEnable(_maxCount >= least, MaxValueHeaderTextKey);
    }

    protected override void OnWake()
    {
        _minusButton.OnButtonTriggered += _ => DecreaseBet();
        _plusButton.OnButtonTriggered += _ => IncreaseBet();
        _minusButton.Get<Button>()!.IsSkippedByKeys = _plusButton.Get<Button>()!.IsSkippedByKeys = true; // left and right lead to the other answers
        _field.Stepped += side =>
        {
            if (side > 0) IncreaseBet();
            else DecreaseBet();
        };
        ActionButton.SetAction(() => OnActionButtonClicked.Fire(_currentBet));
    }

    /// <summary>Enlarges the step while a button is held.</summary>
    protected override void Update()
    {
        if (GameTime.UnscaledNow - _lastTimeValueChanged > IncreasedStepResetDelay)
        {
            (_currentCountChangeStep, _continuousSeconds) = (_minCount, 0);
            return;
        }
        _continuousSeconds += GameTime.UnscaledDelta;
        if (_continuousSeconds <= CountChangeStepIncreaseInterval) return;
        _continuousSeconds -= CountChangeStepIncreaseInterval;
        _currentCountChangeStep = (int)Math.Min(_currentCountChangeStep * (1L + CountChangeStepIncreaseStep), Math.Max(_minCount, _maxCount));
    }

    /// <param name="count">The minimum, which is also the first step.</param>
    private void SetResourceItem(Item? item, int count) => (_currentItem, _minCount, _currentBet, _currentCountChangeStep) = (item, count, count, count);

    private void SetMaxValue(decimal maxCount) => _maxCount = (int)maxCount;

    /// <param name="messageKey">Localization key of the reason if it is disabled.</param>
    private void SetEnable(bool value, string messageKey)
    {
        Stepper.SetActive(value);
        ActionButton.IsInteractable = value;
        if (value) Repaint();
        else HeaderText.Localize(messageKey);
    }

    private void IncreaseBet() => Change(_currentCountChangeStep);
    private void DecreaseBet() => Change(-_currentCountChangeStep);

    private void Change(int by)
    {
        _lastTimeValueChanged = GameTime.UnscaledNow;
        _currentBet = (int)Math.Clamp((long)_currentBet + by, _minCount, _maxCount);
        Repaint();
    }

    private void Repaint()
    {
        _stepperAmount.DisplayAmount(_currentItem, _currentBet);
        HeaderText.Localize(_currentBet == _maxCount ? MaxValueHeaderTextKey : MinValueHeaderTextKey);
        _minusButton.Get<Button>()!.IsInteractable = _currentBet > _minCount;
        _plusButton.Get<Button>()!.IsInteractable = _currentBet < _maxCount;
    }
}
