namespace QVX.Tests;

/// <summary>Tests that open a window run alone: the window system knows one thread at a time.</summary>
[CollectionDefinition("window", DisableParallelization = true)]
public class WindowCollection;
