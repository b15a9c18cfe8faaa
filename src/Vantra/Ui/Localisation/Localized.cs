namespace Vantra.Ui;

/// <summary>A control with a text that can be bound to a key.</summary>
public interface IHasText
{
    string Text { get; set; }
}

/// <summary>
/// Keeps the text of its object in the selected language:
/// <code>new SceneObject { new Button { Role = Style.Primary }, new Localized("lbl_race") }</code>
/// </summary>
public sealed class Localized : UiComponent
{
    private object?[] _arguments = [];

    public Localized() { }

    public Localized(string key) => Key = key;

    /// <summary>While it is empty, a text that was set without a key stays.</summary>
    [Authored]
    public string Key
    {
        get;
        private set
        {
            field = value;
            Refresh();
        }
    } = "";

    /// <summary>Sets another key, or other arguments. An empty key removes the text.</summary>
    public void Set(string? key, params object?[] arguments)
    {
        _arguments = arguments;
        Key = key ?? "";
        if (Key.Length == 0) Show("");
    }

    protected internal override void OnEnable()
    {
        Locales.Changed += Refresh;
        Refresh();
    }

    protected internal override void OnDisable() => Locales.Changed -= Refresh;

    private void Refresh()
    {
        if (Key.Length > 0) Show(Locales.Localize(Key, _arguments));
    }

    private void Show(string text)
    {
        if (GameLoop.IsGameThread && Object?.Get<IHasText>() is { } target) target.Text = text;
    }
}
