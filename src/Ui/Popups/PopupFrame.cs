using System.Runtime.CompilerServices;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The common layout of popups: the blurred screen behind a dark overlay, a centred box that adapts its height to its content, and
/// the usual parts from top to bottom:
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
    /// <param name="content">Parts from top to bottom, each with the full width.</param>
    [OverloadResolutionPriority(1)] // otherwise a "new(…)" as the first part could also be the width
    public static SceneObject Build(SceneObject root, params ReadOnlySpan<SceneObject> content) => Build(root, Width, content);

    public static SceneObject Build(SceneObject root, float width, params ReadOnlySpan<SceneObject> content)
    {
        root.AddBlurredBackground();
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

    /// <summary>Builds a title, with a close button if the popup can be closed without an answer.</summary>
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

    /// <summary>Builds a fixed title and a close button.</summary>
    /// <param name="title">Localization key.</param>
    public static SceneObject Head(string title, Action close)
    {
        Label label = new();
        var head = Head(label, new Button().AddClick(close));
        label.Localize(title);
        return head;
    }

    /// <summary>Builds a text of any length.</summary>
    /// <param name="color">Null uses the secondary text colour, for a text below a title.</param>
    public static SceneObject Text(Label label, Color? color = null)
    {
        label.Role = Style.PopupBody;
        label.Color = color ?? Style.SecondText;
        label.Wraps = true;
        label.Align = Align.TopLeft;
        return new("text") { label, new Localized() };
    }

    /// <summary>Builds one or two buttons side by side. The second one performs the action.</summary>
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

    /// <summary>Builds a single button with a fixed text.</summary>
    public static SceneObject Answer(Button button, string key)
    {
        var answers = Answers(null, button);
        button.Localize(key);
        return answers;
    }

    /// <summary>Sets the localization key of a button's text.</summary>
    public static void Localize(this Button button, string key) => button.Get<Localized>()!.Set(key);
}
