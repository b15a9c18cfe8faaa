/*
 * Finds the concrete record types in the assembly of Command and checks that JSON restores them
 * completely. Sample fills an instance by reflection, calling itself for field types and, through
 * Fill, for list elements. The instance is written, read back through Read and written again, and
 * the two texts must match. A new record is picked up without a change here, unless it has a
 * member type that needs a case of its own in Sample.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance;

namespace QVX.Tests.State;

public class RecordTests
{
    public static TheoryData<Type> Records => [.. typeof(Command).Assembly.GetTypes().Where(type =>
        type is { IsAbstract: false, IsEnum: false, ContainsGenericParameters: false } && IsRecord(type))];

    /// <summary>Fills and serialises every member. Members that cannot be read back, or that a constructor loses, are missing in the second text.</summary>
    [Theory, MemberData(nameof(Records))]
    public void ARecordIsRestoredCompletely(Type type)
    {
        var written = Serializer.SerializeToJson(Sample(type));
        var read = typeof(RecordTests).GetMethod(nameof(Read), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(type).Invoke(null, [written]);

        Assert.Equal(written, Serializer.SerializeToJson(read));
    }

    /// <summary>
    /// Gives reflection a generic method to close over a type that is known only at run time.
    /// </summary>
    private static object? Read<T>(string json) => Serializer.DeserializeFromJson<T>(json);

    /// <summary>
    /// Balance types are left out even if they carry the attribute, so they are not tested and stay
    /// null inside a sample.
    /// </summary>
    private static bool IsRecord(Type type) => type.GetCustomAttribute<RecordAttribute>() is not null && !type.IsAssignableTo(typeof(IBalance));

    /// <summary>
    /// Returns a value that differs from the type's default where it can, because a lost member
    /// would otherwise look the same as a restored one. Types without a case become null.
    /// </summary>
    private static object? Sample(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } underlying) return Sample(underlying);
        if (type == typeof(string)) return "text";
        // Has to be a tuning state, since reading refuses other types such as CarState.
        if (type == typeof(Type)) return typeof(CarTuningNitroState);
        if (type == typeof(Version)) return new Version(1, 2, 3, 4);
        if (type == typeof(DateTime)) return new DateTime(2030, 1, 2);
        if (type == typeof(TimeSpan)) return TimeSpan.FromSeconds(5);
        if (type == typeof(bool)) return true;
        if (type.IsEnum) return Enum.GetValues(type).Cast<object>().Last();
        if (type.IsPrimitive || type == typeof(decimal)) return Convert.ChangeType(7, type);
        if (type == typeof(Command)) return new PlayerFinishTutorialCommand("shift");
        if (type == typeof(IAggregateCommand)) return new NotificationReadCommand("news");
        if (type == typeof(IPlayerNotifyItem)) return new PlayerRewardNotify { SeasonNumber = 3 };
        if (type == typeof(CarTuningState)) return Sample(typeof(CarTuningGearboxState));
        if (type == typeof(object)) return Sample(typeof(CarState));
        // Arrays also implement IList, so they are handled first: they need a length to be
        // created.
        if (type.IsSZArray) return Fill(Array.CreateInstance(type.GetElementType()!, 1));
        if (type.IsAssignableTo(typeof(IList))) return Fill((IList)Activator.CreateInstance(type)!);
        if (type.IsAbstract || !IsRecord(type)) return null;

        // Skips the constructors, so the first text shows the fields as set here and not what a
        // constructor made of them.
        var sample = RuntimeHelpers.GetUninitializedObject(type);
        // Reflection does not return the private fields of base classes, so the loop visits each
        // level and takes the fields declared there. A field of type object gets the type of the
        // record's State property.
        for (var declaring = type; declaring is not null; declaring = declaring.BaseType)
            foreach (var field in declaring.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                field.SetValue(sample, Sample(field.FieldType == typeof(object) ? type.GetProperty("State")!.PropertyType : field.FieldType));
        return sample;
    }

    private static IList Fill(IList list)
    {
        var element = Sample(list.GetType().GetInterfaces().Append(list.GetType())
            .First(type => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IList<>)).GetGenericArguments()[0]);
        // An array has a fixed size and throws on Add.
        if (list.IsFixedSize) list[0] = element;
        else list.Add(element);
        return list;
    }
}
