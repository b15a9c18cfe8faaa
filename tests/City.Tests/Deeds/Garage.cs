namespace QVX.Evenings;

internal static class Garage
{
    public static readonly Choice[] Choices = [];
}
