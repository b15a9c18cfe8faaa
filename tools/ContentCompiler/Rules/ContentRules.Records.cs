/*
 * Finds missing or malformed values in records of any type, using reflection instead of rules per
 * type. CheckRecords tests the name, then gets the relevant properties from Stored, once per type,
 * and passes each to CheckMember. Whether a property is required comes from its nullable
 * annotation, so changing string to string? in a record class also changes what the content must
 * contain.
 */
using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Balance.Ref;

namespace QVX.Content;

public sealed partial class ContentRules
{
    [GeneratedRegex("^[A-Za-z0-9_.-]+$")]
    private static partial Regex PlainName { get; }

    /// <summary>
    /// #FF8800FF passes, #FF8800 is two digits short.
    /// </summary>
    [GeneratedRegex("^#[0-9A-Fa-f]{8}$")]
    private static partial Regex Colour { get; }

    /// <summary>Checks that apply to records of all types.</summary>
    private void CheckRecords()
    {
        var nullability = new NullabilityInfoContext();
        // Many records share a type, so the properties and their annotations are read only for the
        // first of each.
        var members = new Dictionary<Type, (PropertyInfo Member, bool IsRequired)[]>();
        foreach (var record in _database)
        {
            Require(PlainName.IsMatch(record.Name), record, "a name can only contain letters, digits, '_', '.' and '-'");

            if (!members.TryGetValue(record.GetType(), out var properties))
                members.Add(record.GetType(), properties = [.. Stored(record.GetType()).Select(member =>
                    (member, nullability.Create(member).WriteState == NullabilityState.NotNull))]);
            foreach (var (member, isRequired) in properties) CheckMember(record, member, isRequired);
        }
    }

    /// <summary>
    /// Value types are left out because they cannot be missing in this sense, and that includes
    /// nullable ones such as int?. Properties that are ignored in JSON or cannot be written are not
    /// content either.
    /// </summary>
    private static IEnumerable<PropertyInfo> Stored(Type type) => type.GetProperties()
        .Where(member => member.CanWrite && !member.PropertyType.IsValueType && !member.IsDefined(typeof(JsonIgnoreAttribute)));

    private void CheckMember(IBalance record, PropertyInfo member, bool isRequired)
    {
        // The first matching case decides. A value that fits none, such as an empty colour,
        // passes.
        switch (member.GetValue(record))
        {
            case null:
                Require(!isRequired, record, $"{member.Name} is missing");
                break;
            case BaseVantraAssetRef asset:
                // The reference object exists but points to nothing. That is an error even for an
                // optional member, except in rewards.
                Require(asset.HasValue || record is RewardBalance, record, $"{member.Name} is missing");
                break;
            case string text when member.Name.EndsWith("Color", StringComparison.Ordinal) && text.Length > 0:
                Require(Colour.IsMatch(text), record, $"{member.Name} '{text}' is not a colour: write '#' and eight hexadecimal digits");
                break;
            case IList list when record is not GameBalance && list.Contains(null):
                // Only arrays of rewards may have gaps, as they are indexed by car class.
                // CheckRewards reports the gaps that matter for active classes.
                Require(member.PropertyType == typeof(RewardBalance[]), record, $"{member.Name} has an empty entry");
                break;
        }
    }
}
