/*
 * Its array of choices is empty, so nobody races through it.
 */
namespace QVX.Evenings;

internal static class Races
{
    public static readonly Choice[] Choices = [];
}
