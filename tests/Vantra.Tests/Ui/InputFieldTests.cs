using Vantra.Ui;

namespace Vantra.Tests.Ui;

public sealed class InputFieldTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    private InputField Use(InputField field)
    {
        _stage.Add<InputField>(new("field") { Place.At(100, 100, 400, 64), field });
        field.Focus();
        return field;
    }

    private void Type(string text) => _stage.Feed(InputEvent.Type(text));

    /// <param name="keys">
    /// b and d delete back and forward, B by a word, &lt; moves, L by a word, ( selects, * selects all; the rest is typed.
    /// </param>
    [Theory]
    [InlineData("", "axc<b", "ac")]
    [InlineData("🏎️ fast", "B", "🏎️ ")]
    [InlineData("a👨‍👩‍👧", "b", "a")] // a single character to the reader
    [InlineData("one two", "((x", "one tx")]
    [InlineData("one two", "*x", "x")]
    [InlineData("one two", "Lb", "onetwo")]
    public void KeysEditWholeCharacters(string text, string keys, string result)
    {
        var field = Use(new InputField { Text = text });
        foreach (var key in keys)
        {
            switch (key)
            {
                case 'b': _stage.Press(Key.Backspace); break;
                case 'B': _stage.Press(Key.Backspace, KeyModifiers.Control); break;
                case '<': _stage.Press(Key.Left); break;
                case 'L': _stage.Press(Key.Left, KeyModifiers.Control); break;
                case '(': _stage.Press(Key.Left, KeyModifiers.Shift); break;
                case '*': _stage.Press(Key.A, KeyModifiers.Control); break;
                default: Type(key.ToString()); break;
            }
        }
        Assert.Equal(result, field.Text);
    }

    [Theory]
    [InlineData(FieldContent.Any, 3, "🏁🏁🏁🏁", "🏁🏁🏁")]
    [InlineData(FieldContent.Any, 0, "two\r\nlines\t\n", "two lines")]
    [InlineData(FieldContent.Number, 0, "12a3٤", "123")]
    [InlineData(FieldContent.Code, 0, "q🏁 Mé\n7", "qM7")]
    public void OnlyInputThatFitsIsAccepted(FieldContent content, int limit, string typed, string result)
    {
        var field = Use(new InputField { Content = content, Limit = limit });
        Desktop.Clipboard = typed;
        _stage.Press(Key.V, KeyModifiers.Control);
        Assert.Equal(result, field.Text);
    }

    /// <summary>A click shows which part of the text is visible.</summary>
    [Fact]
    public void AFieldWithSeveralLinesShowsTheOneWithTheCaret()
    {
        var field = Use(new InputField { IsMultiline = true });
        Type("a\nb\nc\nd\ne");
        _stage.Draw().Dispose();
        _stage.Click(300, 132);
        Type("!");
        Assert.Equal("a\nb\nc\nd\ne!", field.Text);

        _stage.Draw().Dispose();
        _stage.Press(Key.Up);
        Type("?");
        Assert.Equal("a\nb\nc\nd?\ne!", field.Text);
    }

    [Fact]
    public void KeysOnlyReachTheFieldUntilEscapeLeavesIt()
    {
        var field = Use(new InputField());
        var seen = new List<string>();
        var button = new Button { Role = Style.Primary };
        button.Clicked += () => seen.Add("hotkey");
        _stage.Root.Add(new SceneObject("button") { Place.At(0, 0, 50, 50), button, new Hotkey { Key = Key.N } });
        _stage.Root.Add(new SceneObject("watcher") { new Watcher { Seen = seen } });
        field.Ended += text => seen.Add($"ended {text}");

        _stage.Press(Key.N);
        Type("n");
        _stage.Feed(InputEvent.Press(Key.Escape));
        Assert.Equal(["ended n"], seen);
        Assert.Equal(button, _stage.Interface.Selected); // the next press applies to it

        _stage.Feed(InputEvent.Release(Key.Escape));
        _stage.Press(Key.N);
        Assert.Equal(["ended n", "key", "hotkey"], seen);
    }

    [Fact]
    public void CodeOnlyRaisesTheEventIfTheTextChanges()
    {
        var changes = new List<string>();
        var field = Use(new InputField());
        field.Changed += changes.Add;
        field.Text = "a";
        field.Text = "a";
        field.SetSilently("b");
        field.IsReadOnly = true;
        Type("c");
        Assert.Equal(["a"], changes);
        Assert.Equal("b", field.Text);
    }

    private sealed class Watcher : Component
    {
        public required List<string> Seen;

        protected override void Update()
        {
            if (Input.AnyKeyWentDown) Seen.Add("key");
        }
    }
}
