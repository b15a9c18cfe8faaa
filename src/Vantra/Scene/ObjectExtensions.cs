using System.Globalization;
using QVX.Cloud.Shared.Extensions;

namespace Vantra;

/// <summary>
/// Shorthands to create, check and find objects. Methods that begin with "Slowly" search a whole tree: use them while a
/// scene is built, not in every frame.
/// </summary>
public static partial class ObjectExtensions
{
    /// <summary>Adds a copy below a parent, at its origin.</summary>
    public static SceneObject Instantiate(this SceneObject template, Transform? parent) => template.Copy().ResetTransform(parent);

    /// <returns>The copy of the given component.</returns>
    public static T Instantiate<T>(this T template, Transform? parent) where T : Component => template.Object.Instantiate(parent).Get<T>()!;

    public static SceneObject ResetTransform(this SceneObject value, Transform? parent) => value.Transform.ResetTransform(parent).Object;

    /// <summary>Activates or deactivates all of the objects; there may be none.</summary>
    public static void SetActive(this IEnumerable<SceneObject>? objects, bool value) => objects?.ForEach(one => one.SetActive(value));

    /// <summary>Sets the object's own flag, if it differs.</summary>
    public static void UpdateActive(this SceneObject value, bool active)
    {
        if (value.ActiveSelf != active) value.SetActive(active);
    }

    public static bool IsNull(this EngineObject? value) => !value.Exists();
    public static bool IsNullOrInactive(this SceneObject? value) => value.IsNull() || !value!.ActiveInHierarchy;

    /// <summary>A disabled component counts as inactive.</summary>
    public static bool IsNullOrInactive(this Component? behaviour) => behaviour.IsNull() || !behaviour!.IsActiveAndEnabled;

    public static void SafeDestroyImmediate(this EngineObject? value)
    {
        if (value.Exists()) value.DestroyNow();
    }

    public static bool HasComponent<T>(this SceneObject value) where T : class => value.Get<T>() is not null;

    /// <summary>Returns the names from the root down, and on request the instance id, which tells objects of the same name apart.</summary>
    public static string GetFullName(this SceneObject? value, string sep = "/", bool addHash = false)
    {
        if (!value.Exists()) return "NULL";
        var path = value.Parent is { } parent ? parent.GetFullName(sep) + sep + value.Name : value.Name;
        return addHash ? string.Create(CultureInfo.InvariantCulture, $"{path} {{{value.InstanceId}}}") : path;
    }

    public static SceneObject? SlowlyGetFirstChildByName(this SceneObject value, string name) =>
        value.Descendants.FirstOrDefault(below => below.Name == name);

    public static SceneObject? SlowlyGetFirstChildByNamePart(this SceneObject value, string name) =>
        value.Descendants.FirstOrDefault(below => below.Name.Contains(name, StringComparison.Ordinal));

    public static List<SceneObject> SlowlyGetAllChildrenByNamePart(this SceneObject value, string name) =>
        [.. value.Descendants.Where(below => below.Name.Contains(name, StringComparison.Ordinal))];

    /// <param name="skipThis">Whether the search begins below the object instead of with it.</param>
    public static Component? SlowlyGetFirstChildByType(this SceneObject value, Type type, bool skipThis = false) =>
        (skipThis ? value.Descendants : value.Descendants.Prepend(value)).Select(below => below.GetComponentUsingCache(type)).FirstOrDefault(static found => found is not null);

    public static T? SlowlyGetFirstChildByType<T>(this SceneObject value, bool skipThis = false) where T : class =>
        value.SlowlyGetFirstChildByType(typeof(T), skipThis) as T;

    public static T? SlowlyGetFirstParentByType<T>(this SceneObject value, bool excludeThis = false) where T : class =>
        excludeThis ? value.Parent?.GetAbove<T>() : value.GetAbove<T>();

    /// <summary>Null for an object that does not exist.</summary>
    public static T[]? SlowlyGetRecoursivelyAllObjectsByType<T>(this SceneObject? value, bool excludeThis = false, bool onlyActive = false) where T : class
    {
        if (!value.Exists()) return null;
        var places = (excludeThis ? value.Descendants : value.Descendants.Prepend(value)).Where(place => !onlyActive || place.ActiveInHierarchy);
        return [.. places.SelectMany(static place => place.GetComponentsUsingCache(typeof(T))).Cast<T>()];
    }
}
