using Balance;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>
/// Checks that all texts named by records exist in English, from which the other languages are translated. Only tests call this: a game
/// that shows a key instead of a text can still be built and played.
/// </summary>
public static class Texts
{
    private static readonly string[] KeyMembers =
        ["TitleId", "DescriptionId", "NameId", "DescId", "RankTitle", "DescriptionKey", "TitleKey", "TextKey", "Description", "BeforeKey", "AfterKey"];

    public static void Check(string folder, BalanceDatabase database, Func<IBalance, Place> placeOf, ContentErrors errors)
    {
        var english = Path.Combine(folder, "locales", "en");
        var texts = Directory.GetFiles(english, "*.txt").SelectMany(File.ReadLines).Select(line => line.Split('=', 2)[0].Trim()).ToHashSet();
        foreach (var record in database.Where(record => record is not CarClassBalance)) // these show their TitleId itself
            foreach (var member in KeyMembers)
                if (record.GetType().GetProperty(member)?.GetValue(record) is string { Length: > 0 } key && !texts.Contains(key))
                    errors.Add(placeOf(record), record.Name, $"{member} '{key}' has no text in {english}");
    }
}
