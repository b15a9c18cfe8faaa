/*
 * Contributes an empty array of choices, so no deed comes from here.
 */
namespace QVX.Evenings;

internal static class Accounts
{
    public static readonly Choice[] Choices = [];
}
