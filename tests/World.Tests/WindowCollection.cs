namespace QVX.Tests;

/// <summary>Tests that open a window run one after the other: the window system knows one thread at a time.</summary>
[CollectionDefinition("window", DisableParallelization = true)]
public class WindowCollection;
