/*
 * Adds nothing to the deeds an evening draws from: its list is empty.
 */
namespace QVX.Evenings;

internal static class Workshops
{
    public static readonly Choice[] Choices = [];
}
