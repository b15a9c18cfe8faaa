using System.Globalization;
using System.Numerics;

namespace Vantra;

/// <summary>The position and size of a window in the desktop's points, from the upper left.</summary>
/// <param name="Inside">The area that the game draws on.</param>
/// <param name="Title">Height of the title bar above it.</param>
/// <param name="IsLargest">Whether the window is maximised. The place is then the one to which it can be restored.</param>
public readonly record struct WindowPlace(Area Inside, float Title, bool IsLargest = false)
{
    /// <summary>Smaller stored sizes are invalid: such a window would be unplayable.</summary>
    private static readonly Vector2 Smallest = new(160, 90);

    private Area Whole => new(Inside.X, Inside.Y - Title, Inside.Width, Inside.Height + Title);

    /// <summary>Returns the same place if all of it is on the screens. Otherwise fits it into the screen that shows most of it.</summary>
    /// <param name="screens">Their usable areas, the main one first.</param>
    public WindowPlace FitInto(IReadOnlyCollection<Area> screens)
    {
        var whole = Whole;
        // A window may extend over several screens. Two that mirror each other count as one.
        if (screens.Count == 0 || screens.Distinct().Sum(Shown) >= (double)whole.Width * whole.Height) return this;
        var screen = screens.MaxBy(Shown);
        var size = Vector2.Min(whole.Size, screen.Size);
        var corner = Shown(screen) > 0 ? Vector2.Clamp(whole.Min, screen.Min, screen.Max - size) : Middle(screen, size);
        return this with { Inside = new(corner.X, corner.Y + Title, size.X, size.Y - Title) };

        double Shown(Area screen) => whole.Intersect(screen) is var shown ? (double)shown.Width * shown.Height : 0;
    }

    /// <summary>Centres the window on another screen.</summary>
    public WindowPlace MoveTo(Area screen) => this with { Inside = new(Middle(screen, Inside.Size), Inside.Size) };

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Inside.X} {Inside.Y} {Inside.Width} {Inside.Height} {Title} {(IsLargest ? 1 : 0)}");

    /// <returns>Null for a text that <see cref="ToString"/> has not written.</returns>
    public static WindowPlace? Read(string text)
    {
        var numbers = new List<int>();
        foreach (var word in text.Split(' '))
            if (int.TryParse(word, CultureInfo.InvariantCulture, out var number)) numbers.Add(number);
        if (numbers is not [var x, var y, var width, var height, var title and >= 0 and <= 200, var largest]) return null;
        return width >= Smallest.X && height >= Smallest.Y ? new(new(x, y, width, height), title, largest != 0) : null;
    }

    /// <summary>Returns the corner of a centred rectangle, in whole points, as desktops count.</summary>
    private static Vector2 Middle(Area screen, Vector2 size) => Vector2.Truncate(screen.Center - size / 2);
}
