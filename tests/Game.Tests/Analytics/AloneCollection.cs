namespace QVX.Tests.Analytics;

/// <summary>For tests that depend on state of the whole process: its log, its memory, or the event tracker.</summary>
[CollectionDefinition("alone", DisableParallelization = true)]
[Trait("Process", "own")]
public sealed class AloneCollection;
