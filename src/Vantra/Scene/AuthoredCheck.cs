using System.Collections;

namespace Vantra;

/// <summary>Finds references that a template left empty by mistake. Tests run it on every template and scene.</summary>
public static class AuthoredCheck
{
    /// <summary>Returns one line for every authored reference in the tree that is empty and not marked optional.</summary>
    public static IEnumerable<string> FindEmpty(SceneObject root)
    {
        foreach (var component in root.GetAllBelow<Component>(includeInactive: true))
            foreach (var member in AuthoredMembers.Of(component.GetType()))
                if (member.MustBeSet && IsEmpty(member.Get(component)))
                    yield return $"{component}: {member.Name} is empty";
    }

    private static bool IsEmpty(object? value) => value switch
    {
        null => true,
        EngineObject reference => !reference.Exists(),
        string => false,
        IEnumerable list => list.Cast<object?>().Any(element => element is null),
        _ => false,
    };
}
