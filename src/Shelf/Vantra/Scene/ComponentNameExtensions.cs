namespace Vantra;

public static class ComponentNameExtensions
{
    private const string CloneSuffix = "(Clone)";

    /// <summary>Replaces the "(Clone)" suffix in the name of a copied object.</summary>
    public static void ReplaceCloneSuffix(this Component component, string replaceWith) => component.Name = component.Name.Replace(CloneSuffix, replaceWith);
}
