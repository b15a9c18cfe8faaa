using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer(typeof(QVX.Tests.LongestFirst))]

namespace QVX.Tests;

/// <summary>Starts the longest collections first: one that starts last would run alone at the end, with all other cores idle.</summary>
public sealed class LongestFirst : ITestCollectionOrderer
{
    private static readonly string[] Longest =
    [
        "evenings", nameof(PageTests), nameof(LaunchedRaceTests), nameof(FilmTests), nameof(DrivenRaceTests), nameof(ContentTests), nameof(ClubScreenTests),
    ];

    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> testCollections) where T : ITestCollection =>
        [.. testCollections.OrderBy(static collection => Array.FindIndex(Longest, collection.TestCollectionDisplayName.Contains) is >= 0 and var place ? place : Longest.Length)];
}
