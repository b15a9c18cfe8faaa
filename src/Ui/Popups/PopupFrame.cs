using System.Runtime.CompilerServices;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// What all popups share: the blurred screen under a veil, a box in the middle that is as high as its content, and
/// the usual pieces for it from top to bottom:
/// <code>
/// PopupFrame.Build(new("Sell") { new SellPopup { Options = { OpenAsPopup = true } } },
///     PopupFrame.Head(title, close), PopupFrame.Text(text), PopupFrame.Answers(keep, sell))
/// </code>
/// </summary>
public static class PopupFrame
{
    public const float Width = 768;

    private const float Side = 48, HeadHeight = 64, AnswerWidth = 312, AnswerHeight = 88, AnswerInset = 10;

    /// <param name="root">The popup's object with its components.</param>
    /// <param name="content">One below the other; each gets the whole width.</param>
    [OverloadResolutionPriority(1)] // else a "new(…)" as the first piece could be the width as well
    public static SceneObject Build(SceneObject root, params ReadOnlySpan<SceneObject> content) => Build(root, Width, content);

    public static SceneObject Build(SceneObject root, float width, params ReadOnlySpan<SceneObject> content)
    {
        root.AddBlurredGround();
        var box = new SceneObject("box")
        {
            Place.Middle(width, 0),
            new Panel { Role = Style.Popup },
            new UiGroup { FadesAsOne = true },
            new Column { Stretches = true, Padding = new(Side, 44, Side, 40), Spacing = 24 },
            new FitContent(),
        };
        foreach (var part in content) box.Add(part);
        root.Add(box);
        return Motion.Popup(root);
    }

    /// <summary>A title and, where the popup may be left without an answer, a cross.</summary>
    public static SceneObject Head(Label title, Button? close = null)
    {
        (title.Role, title.Fit) = (Style.Title, TextFit.Shrink);
        var head = new SceneObject("head")
        {
            Place.Size(height: HeadHeight),
            new SceneObject("title") { Place.Fill(right: HeadHeight + 24), title, new Localized() },
        };
        if (close is null) return head;
        (close.Role, close.Icon) = (Style.Tool, Icon.Cross);
        head.Add(new SceneObject("close") { Place.At(0, 0, HeadHeight, HeadHeight, Align.TopRight), close });
        return head;
    }

    /// <summary>A title that stays, and the cross.</summary>
    /// <param name="title">A key.</param>
    public static SceneObject Head(string title, Action close)
    {
        Label label = new();
        var head = Head(label, new Button().AddClick(close));
        label.Localize(title);
        return head;
    }

    /// <summary>A text of any length.</summary>
    /// <param name="color">Without one the quieter one of a text below a title.</param>
    public static SceneObject Text(Label label, Color? color = null)
    {
        label.Role = Style.PopupBody;
        label.Color = color ?? Style.SecondText;
        label.Wraps = true;
        label.Align = Align.TopLeft;
        return new("text") { label, new Localized() };
    }

    /// <summary>Up to two answers side by side; the one that does something is the second.</summary>
    public static SceneObject Answers(Button? first, Button second)
    {
        var answers = new SceneObject("answers")
        {
            Place.Size(height: AnswerHeight + 8),
            new Row { Padding = new(AnswerInset, 8, AnswerInset, 0), Align = Align.MiddleRight },
        };
        if (first is not null)
        {
            answers.Add(new SceneObject("first") { Place.Size(AnswerWidth, AnswerHeight), first, new Localized() });
            answers.Add(new SceneObject("between") { new LayoutElement { Grows = 1 } });
        }
        answers.Add(new SceneObject("second") { Place.Size(AnswerWidth, AnswerHeight), second, new Localized() });
        return answers;
    }

    /// <summary>The only answer, with a text that stays.</summary>
    public static SceneObject Answer(Button button, string key)
    {
        var answers = Answers(null, button);
        button.Localize(key);
        return answers;
    }

    /// <summary>Binds a button's text to a key.</summary>
    public static void Localize(this Button button, string key) => button.Get<Localized>()!.Set(key);
}
