using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vantra;

/// <summary>Copies a tree: first its objects and components, then the authored members, so that references find their copies.</summary>
internal sealed class TreeCopy
{
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]?> DeepTypes = new();
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> ReadOnlyReferences = new();
    private static readonly MethodInfo Clone =
        typeof(object).GetMethod(nameof(MemberwiseClone), BindingFlags.Instance | BindingFlags.NonPublic)!;

    private readonly Dictionary<EngineObject, EngineObject> _copies = [];
    private readonly List<(Component From, Component To)> _components = [];

    public SceneObject Of(SceneObject original)
    {
        var copy = CopyStructure(original);
        foreach (var (from, _) in _components) ThrowIfPartsAreReadOnly(from);
        foreach (var (from, to) in _components)
            foreach (var member in AuthoredMembers.Of(from.GetType()))
                member.Set(to, CopyValue(member.Get(from)));
        return copy;
    }

    private SceneObject CopyStructure(SceneObject original)
    {
        var copy = new SceneObject(original.Name, original.ActiveSelf) { Layer = original.Layer, Tag = original.Tag };
        _copies.Add(original, copy);
        if (original.Transform.GetType() != typeof(Transform)) copy.Add(CreateSameType(original.Transform));
        AddPair(original.Transform, copy.Transform);
        foreach (var component in original.Components)
        {
            if (component.IsHelper) continue;
            var componentCopy = CreateSameType(component);
            copy.Add(componentCopy);
            AddPair(component, componentCopy);
        }
        foreach (var child in original.Transform.Children) copy.Add(CopyStructure(child.Object));
        return copy;
    }

    private static Component CreateSameType(Component original) =>
        (Component)Activator.CreateInstance(original.GetType(), nonPublic: true)!;

    private void AddPair(Component from, Component to)
    {
        _copies.Add(from, to);
        _components.Add((from, to));
    }

    /// <summary>
    /// Throws if a component keeps parts of its tree in readonly members. These cannot be redirected to the copied parts, so
    /// the copy would update controls that are not shown.
    /// </summary>
    private void ThrowIfPartsAreReadOnly(Component original)
    {
        foreach (var field in ReadOnlyReferences.GetOrAdd(original.GetType(), static type => [.. FieldsOfAllLevels(type).Where(IsReadOnlyReference)]))
            if (field.GetValue(original) is EngineObject part && _copies.ContainsKey(part))
                throw new InvalidOperationException($"{original} cannot be copied, because its readonly field {field.Name} refers to a part of its tree. Build it again instead.");
    }

    /// <summary>Whether a field is a readonly reference to an engine object, or belongs to such a property without a setter.</summary>
    private static bool IsReadOnlyReference(FieldInfo field) =>
        field.IsInitOnly && field.FieldType.IsAssignableTo(typeof(EngineObject)) &&
        (field.Name[0] != '<' || !field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')], Instance)!.CanWrite);

    private object? CopyValue(object? value)
    {
        switch (value)
        {
            case null or string:
                return value;
            case EngineObject reference:
                return _copies.GetValueOrDefault(reference, reference);
            case Array array:
                var elements = (Array)array.Clone();
                if (IsDeep(array.GetType().GetElementType()!))
                    for (var i = 0; i < elements.Length; i++) elements.SetValue(CopyValue(array.GetValue(i)), i);
                return elements;
            case IList list when value.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(List<>):
                var copy = (IList)Activator.CreateInstance(type)!;
                foreach (var element in list) copy.Add(CopyValue(element));
                return copy;
        }
        if (FieldsOf(value.GetType()) is not { } fields) return value;
        var record = Clone.Invoke(value, null)!;
        foreach (var field in fields) field.SetValue(record, CopyValue(field.GetValue(value)));
        return record;
    }

    private static bool IsDeep(Type type) => !type.IsValueType || FieldsOf(type) != null;

    /// <summary>The fields by which a nested record is copied; null for types whose values are shared or copied as a whole.</summary>
    private static FieldInfo[]? FieldsOf(Type type) => DeepTypes.GetOrAdd(type, static type =>
    {
        var isDeep = type.IsValueType ? HoldsReferences(type) : type.IsDefined(typeof(AuthoredAttribute));
        if (!isDeep) return null;
        return [.. FieldsOfAllLevels(type)];
    });

    private static IEnumerable<FieldInfo> FieldsOfAllLevels(Type type)
    {
        for (var level = type; level != null; level = level.BaseType)
            foreach (var field in level.GetFields(Instance)) yield return field;
    }

    private static bool HoldsReferences(Type type) =>
        !type.IsPrimitive && !type.IsEnum && !type.IsPointer &&
        (bool)typeof(RuntimeHelpers).GetMethod(nameof(RuntimeHelpers.IsReferenceOrContainsReferences))!
            .MakeGenericMethod(type).Invoke(null, null)!;
}
