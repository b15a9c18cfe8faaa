using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The messages of a club, the newest at the bottom, and the field for the next one.</summary>
public sealed class ClubChatView : UiComponent
{
    private const float AwayFromTop = .95f;

    private readonly UIScrollOptimization _scrollOptimization = new() { DefaultHeight = 92, Spacing = 12 };
    private ScrollView _scrollRect = null!;
    private readonly Button _clearButton = new() { Role = Style.Tool, Icon = Icon.Cross };
    private readonly SceneObject _older = new("older", active: false) { Place.At(0, 24, 120, 64, Align.TopCenter), new LoadingIndicator() };
    private readonly Label _hello = new() { Role = Style.CardHeadline, Color = Style.SecondText, Align = Align.Center, Wraps = true, HasMarkup = false };

    private readonly Stack<ChatItemView> _freeOwn = [], _freeOthers = [];
    private List<ChatItemModel> _chatMessages = [];
    private ClubScreenPresenter _presenter = null!;
    private int _chat = -1, _start;
    private bool _hasAskedForOlder;
    private string? _clubName;

    public InputField InputField { get; } = new() { Limit = 500 };
    public Button SendButton { get; } = new() { Role = Style.Tool, Icon = Icon.Send };

    public SceneObject Build(RectTransform place)
    {
        var messages = ScrollList.Build("messages", Place.Fill(28, 16, 28, 112), new Mask { FadeLength = 48 }, _scrollOptimization);
        _scrollRect = messages.Get<ScrollView>()!;
        _scrollRect.StaysAtBottom = true;
        return new("chat")
        {
            place, this, new Panel(), messages,
            new SceneObject("hello") { Place.Fill(80, 80, 80, 180), _hello }, _older,
            new SceneObject("line") { Place.At(28, 102.5f, 1058, 1.5f, Align.BottomLeft), new Image { Color = Style.Track } },
            new SceneObject("field") { Place.At(28, 20, 906, 64, Align.BottomLeft), InputField, new PlaceholderText { Key = "lbl_club_say" } },
            new SceneObject("clear") { Place.At(950, 20, 64, 64, Align.BottomLeft), _clearButton },
            new SceneObject("send") { Place.At(1022, 20, 64, 64, Align.BottomLeft), SendButton },
        };
    }

    public void Init(ClubScreenPresenter presenter)
    {
        _presenter = presenter;
        _scrollOptimization.Init(OnCreateChatItem, OnReleaseItem);
        _scrollRect.Moved += OnScroll;
        InputField.Changed += OnInputChange;
        InputField.Submitted += _ => OnSendMessage().Forget();
        _clearButton.AddClick(() =>
        {
            OnClearInput();
            InputField.Focus();
        });
        SendButton.AddClick(() =>
        {
            OnSendMessage().Forget();
            InputField.Focus(); // otherwise, what the player types next would be lost, and some letters switch the tabs
        });
        OnInputChange(InputField.Text);
    }

    public void Repaint(ClubHallModel model, string clubName)
    {
        if (_clubName != clubName) OnClearInput(); // what the player began to write was meant for the previous club
        _clubName = clubName;
        var isReplaced = _chat != model.ChatVersion;
        var isAtBottom = isReplaced || _scrollRect.IsAtBottom;
        var start = Math.Max(model.StartChatMessageIndex, 0);
        if (isReplaced) _scrollOptimization.ReserveItems(model.ChatMessages.Count, rebuildAll: true);
        else if (start < _start)
        {
            _scrollOptimization.ReserveItems(_scrollOptimization.Count + _start - start, areInFront: true);
            _hasAskedForOlder = false; // in a long chat, the list is still close to its top after older messages were added
        }
        (_chat, _start, _chatMessages) = (model.ChatVersion, start, [.. model.ChatMessages]);
        _scrollOptimization.ReserveItems(_chatMessages.Count);

        _older.SetActive(model.IsLoadingHistory || (_chatMessages.Count == 0 && !model.IsEmpty));
        _hello.Object.SetActive(model.IsEmpty);
        _hello.Text = "lbl_club_hello".Localize(clubName);
        if (!isAtBottom) return;
        _scrollRect.Position = default;
        _presenter.OnScrollDown();
    }

    private async Task OnSendMessage()
    {
        var (text, clubName) = (InputField.Text, _clubName);
        if (string.IsNullOrWhiteSpace(text)) return;
        OnClearInput();
        _scrollRect.Position = default; // the message appears at the end, also if the player was reading older ones
        if (await ClubScreenPresenter.SendMessage(text)) return;
        // A text that could not be sent is restored, so that the player can try again. They may already be writing the next one.
        await Wait.Until(() => !this.Exists() || _clubName != clubName || InputField.Text.Length == 0);
        if (this.Exists() && _clubName == clubName) InputField.Text = text;
    }

    private void OnClearInput() => InputField.Text = "";

    private void OnInputChange(string text) => _clearButton.IsInteractable = SendButton.IsInteractable = text.Length > 0;

    private void OnScroll()
    {
        var position = _scrollRect.Position.Y;
        if (_scrollRect.IsAtBottom) _presenter.OnScrollDown();
        if (position > 1 && !_hasAskedForOlder)
        {
            _hasAskedForOlder = true;
            _presenter.OnScrollUp();
        }
        else if (position < AwayFromTop)
        {
            _hasAskedForOlder = false;
        }
    }

    private RectTransform OnCreateChatItem(int index)
    {
        var message = _chatMessages[index];
        var row = GetChatItemView(message.IsOwn);
        row.Object.SetActive(true);
        row.Repaint(message);
        return row.Rect;
    }

    private ChatItemView GetChatItemView(bool isOwn)
    {
        if (!(isOwn ? _freeOwn : _freeOthers).TryPop(out var row)) _scrollOptimization.Object.Add((row = new()).Build(isOwn));
        return row;
    }

    /// <summary>Relies on the row, because the list of messages may have changed by now.</summary>
    private void OnReleaseItem(int index, RectTransform item)
    {
        var row = item.Get<ChatItemView>()!;
        row.Object.SetActive(false);
        (row.IsOwn ? _freeOwn : _freeOthers).Push(row);
    }
}
