namespace Vantra;

public static class ComponentNameExtensions
{
    private const string CloneSuffix = "(Clone)";

    /// <summary>Names a copy for what it became.</summary>
    public static void ReplaceCloneSuffix(this Component component, string replaceWith) => component.Name = component.Name.Replace(CloneSuffix, replaceWith);
}
