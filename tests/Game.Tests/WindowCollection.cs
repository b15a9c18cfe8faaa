namespace QVX.Tests;

/// <summary>Tests that open a window must not run in parallel, because the window system is limited to one thread at a time.</summary>
[CollectionDefinition("window", DisableParallelization = true)]
[Trait("Process", "own")]
public class WindowCollection;
