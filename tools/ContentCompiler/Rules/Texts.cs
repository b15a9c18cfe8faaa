using Balance;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>
/// Every text that a record names must exist in the first language, which all others are translated from. Tests see to
/// it: a game that shows a key in place of a text can still be built and played.
/// </summary>
public static class Texts
{
    private static readonly string[] KeyMembers =
        ["TitleId", "DescriptionId", "NameId", "DescId", "RankTitle", "DescriptionKey", "TitleKey", "TextKey", "Description", "BeforeKey", "AfterKey"];

    public static void Check(string folder, BalanceDatabase database, Func<IBalance, Place> placeOf, ContentErrors errors)
    {
        var english = Path.Combine(folder, "locales", "en");
        var texts = Directory.GetFiles(english, "*.txt").SelectMany(File.ReadLines).Select(line => line.Split('=', 2)[0].Trim()).ToHashSet();
        foreach (var record in database.Where(record => record is not CarClassBalance)) // these show their TitleId as it stands
            foreach (var member in KeyMembers)
                if (record.GetType().GetProperty(member)?.GetValue(record) is string { Length: > 0 } key && !texts.Contains(key))
                    errors.Add(placeOf(record), record.Name, $"{member} '{key}' has no text in {english}");
    }
}
