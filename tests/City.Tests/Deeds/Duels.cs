/*
 * Holds no choices, so it adds nothing to an evening.
 */
namespace QVX.Evenings;

internal static class Duels
{
    public static readonly Choice[] Choices = [];
}
