namespace QVX.Tests.Analytics;

/// <summary>For tests of what belongs to the whole process: its log, its memory, the tracker of events.</summary>
[CollectionDefinition("alone", DisableParallelization = true)]
public sealed class AloneCollection;
