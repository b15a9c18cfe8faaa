using System.Globalization;
using System.Numerics;

namespace Vantra;

/// <summary>Where a window stands among the screens: in the desktop's points, from the upper left.</summary>
/// <param name="Inside">What the game draws on.</param>
/// <param name="Title">Height of the bar above it.</param>
/// <param name="IsLargest">It covers its screen, and this is where it goes back to.</param>
public readonly record struct WindowPlace(Area Inside, float Title, bool IsLargest = false)
{
    /// <summary>Nobody plays in a smaller one: whatever has stored it was wrong.</summary>
    private static readonly Vector2 Smallest = new(160, 90);

    private Area Whole => new(Inside.X, Inside.Y - Title, Inside.Width, Inside.Height + Title);

    /// <summary>The same, unless a part of it would lie outside of the screens. Then the one that shows most of it takes it in whole.</summary>
    /// <param name="screens">Their room for windows, the main one first.</param>
    public WindowPlace FitInto(IReadOnlyCollection<Area> screens)
    {
        var whole = Whole;
        // It may reach over several. Two that show the same picture are one.
        if (screens.Count == 0 || screens.Distinct().Sum(Shown) >= (double)whole.Width * whole.Height) return this;
        var screen = screens.MaxBy(Shown);
        var size = Vector2.Min(whole.Size, screen.Size);
        var corner = Shown(screen) > 0 ? Vector2.Clamp(whole.Min, screen.Min, screen.Max - size) : Middle(screen, size);
        return this with { Inside = new(corner.X, corner.Y + Title, size.X, size.Y - Title) };

        double Shown(Area screen) => whole.Intersect(screen) is var shown ? (double)shown.Width * shown.Height : 0;
    }

    /// <summary>In the middle of another screen.</summary>
    public WindowPlace MoveTo(Area screen) => this with { Inside = new(Middle(screen, Inside.Size), Inside.Size) };

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Inside.X} {Inside.Y} {Inside.Width} {Inside.Height} {Title} {(IsLargest ? 1 : 0)}");

    /// <returns>Null for what <see cref="ToString"/> has not written.</returns>
    public static WindowPlace? Read(string text)
    {
        var numbers = new List<int>();
        foreach (var word in text.Split(' '))
            if (int.TryParse(word, CultureInfo.InvariantCulture, out var number)) numbers.Add(number);
        if (numbers is not [var x, var y, var width, var height, var title and >= 0 and <= 200, var largest]) return null;
        return width >= Smallest.X && height >= Smallest.Y ? new(new(x, y, width, height), title, largest != 0) : null;
    }

    /// <summary>Desktops count in whole points.</summary>
    private static Vector2 Middle(Area screen, Vector2 size) => Vector2.Truncate(screen.Center - size / 2);
}
