/*
 * Fills configuration records by reflection, so that a record type only has to declare its
 * properties. Import walks the properties of the record, works out the column of each one and
 * passes it to Read, which picks a reader by the property's type: first from the Readers table,
 * then by generic calls for enums, references to other records, nullable enums and lists of enums.
 * A null result leaves the property as the record's initialiser set it.
 */
using System.Reflection;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Balance.Ref;
using QVX.SerializationData.Items;

namespace QVX.SerializationData.Balance;

/// <summary>Names the column of a member if it differs from the member's name.</summary>
/// <param name="name">Null if there is no column, because the record sets the member itself.</param>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnAttribute(string? name) : Attribute
{
    public string? Name => name;
}

/// <summary>Fills the members of a record, each from the column of its name with the reader for its type.</summary>
internal static class ColumnReader
{
    /// <summary>
    /// Looked up by the exact type, so a derived type does not match. Readers that return a value
    /// type are wrapped in lambdas, because a method group is not converted to a delegate that
    /// boxes its result.
    /// </summary>
    private static readonly Dictionary<Type, Func<IBalance, string, object?>> Readers = new()
    {
        [typeof(string)] = BalanceExtensions.ImportString,
        [typeof(int)] = (row, key) => row.ImportInt(key),
        [typeof(float)] = (row, key) => row.ImportFloat(key),
        [typeof(double)] = (row, key) => row.ImportDouble(key),
        [typeof(decimal)] = (row, key) => (decimal)row.ImportDouble(key),
        [typeof(bool)] = (row, key) => row.ImportBool(key),
        [typeof(TimeSpan)] = (row, key) => row.ImportTimeSpan(key),
        [typeof(DateTime)] = (row, key) => row.ImportDateTime(key),
        [typeof(AssetRef)] = BalanceExtensions.ImportAssetRef,
        [typeof(SpriteRef)] = BalanceExtensions.ImportSpriteRef,
        [typeof(ItemAmount)] = BalanceExtensions.ImportItemAmount,
        [typeof(ItemArray)] = BalanceExtensions.ImportItemArray,
        [typeof(string[])] = BalanceExtensions.ImportStringArray,
        [typeof(int[])] = BalanceExtensions.ImportIntArray,
        [typeof(float[])] = BalanceExtensions.ImportFloatArray,
        [typeof(TimeSpan[])] = BalanceExtensions.ImportTimeSpanArray,
        [typeof(RewardBalance[])] = BalanceExtensions.ImportRewardByCarClassBalance,
        [typeof(List<string>)] = BalanceExtensions.ImportStringList,
        [typeof(List<CarClassBalance>)] = BalanceExtensions.ImportClasses,
    };

    public static void Import(BaseBalance record)
    {
        // Includes inherited properties: a CarGearboxTuningBalance also gets IsCommon from its
        // base class.
        foreach (var member in record.GetType().GetProperties())
        {
            // Computed properties such as GearMin have no setter and are passed over.
            if (member.DeclaringType == typeof(BaseBalance) || !member.CanWrite) continue;

            // Tests for the attribute and not for its name, because an attribute with a null name
            // must skip the member, while a missing attribute means the member's own name.
            // FinalDriveMin, for example, reads the column "Min".
            var column = member.GetCustomAttribute<ColumnAttribute>() is { } other ? other.Name : member.Name;
            if (column is not null && Read(record, column, member.PropertyType) is { } value) member.SetValue(record, value);
        }
    }

    /// <summary>Also returns null for a type without a reader. The record reads such a member itself.</summary>
    private static object? Read(IBalance row, string key, Type type)
    {
        if (Readers.TryGetValue(type, out var reader)) return reader(row, key);
        if (type.IsEnum) return Read(nameof(BalanceExtensions.ImportEnum), type);
        if (type.IsAssignableTo(typeof(IBalance))) return Read(nameof(BalanceExtensions.ImportBalance), type);
        // What remains must be generic with an enum as its first argument. A List of another type
        // therefore needs an entry in Readers, as List<string> has.
        if (!type.IsGenericType || type.GetGenericArguments()[0] is not { IsEnum: true } choice) return null;
        // Nullable<T> is a value type and List<T> is not, which tells the two apart.
        return Read(type.IsValueType ? nameof(BalanceExtensions.ImportNullableEnum) : nameof(BalanceExtensions.ImportEnumList), choice);

        // Finds the method by name alone, so the four import methods must stay public and without
        // overloads. DoNotWrapExceptions lets an error in a reader reach the caller as itself and
        // not inside a TargetInvocationException.
        object? Read(string reader, Type of) => typeof(BalanceExtensions).GetMethod(reader)!.MakeGenericMethod(of)
            .Invoke(null, BindingFlags.DoNotWrapExceptions, null, [row, key], null);
    }
}
