using System.Numerics;
using QVX.SerializationData.Balance.Impl.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A pill with the amount of something that the player has: icon, amount, and a plus button to get more.</summary>
internal static class Pill
{
    private const float MoreWidth = 36;

    private static readonly BoxStyle Disc = new() { Fill = Color.White.WithAlpha(.10f), Radius = 18 };

    public static readonly ControlStyle Look = new(
        Normal: new(Style.Pill, Style.Text),
        Hover: new(Style.Pill with { Fill = Color.Parse("#202938"), EdgeColor = Color.White.WithAlpha(.26f) }, Style.Text),
        Pressed: new(Style.Pill with { Fill = Color.Parse("#0F131B") }, Style.Text),
        Disabled: new(Style.Pill, Style.QuietText));

    /// <param name="hasMore">False on pages that the player should not leave for another one.</param>
    public static SceneObject Build(RectTransform place, Button button, Image icon, Label amount, Component widget, bool hasMore = true)
    {
        button.Role = Look;
        (amount.Role, amount.Fit) = (Style.SmallAmount, TextFit.Shrink);
        var pill = new SceneObject("pill")
        {
            place, widget, button,
            new SceneObject("icon") { Place.At(10, 8, 32, 32), icon },
            new SceneObject("amount") { Place.Fill(53, 0, hasMore ? 46 : 46 - MoreWidth), amount },
        };
        if (!hasMore) return pill;
        pill.Add(new SceneObject("more")
        {
            Place.At(6, 6, MoreWidth, 36, Align.TopRight), new Panel { Role = Disc, CatchesPointer = false },
            new Button { Role = Style.Bare, IsSkippedByKeys = true }, // the keyboard reaches the shop through the bar's own button
            new SceneObject("plus") { Place.Middle(22, 22), new Image { Sprite = Icon.Plus, Color = Style.SecondText } },
        });
        return pill;
    }

    /// <summary>Hides the plus button and its space until the player has access to the shop.</summary>
    public static void Repaint(SceneObject pill)
    {
        if (pill.Find("more") is not { } more || more.ActiveSelf == Services.User.HasShop) return;
        more.SetActive(!more.ActiveSelf);
        var wider = new Vector2(more.ActiveSelf ? MoreWidth : -MoreWidth, 0);
        ((RectTransform)pill.Transform).SizeDelta += wider;
        foreach (var name in (string[])["amount", "timer"])
            if (pill.Find(name) is { } text) ((RectTransform)text.Transform).OffsetMax -= wider;
    }

    /// <summary>Makes the plus button open the place to get more of the item. Call it when the widget wakes.</summary>
    public static void Bind(SceneObject pill, Func<Item?> item) =>
        pill.Find("more")?.Get<Button>().AddClick(() => Services.Navigator.ToItemSource(item()).Forget());
}
