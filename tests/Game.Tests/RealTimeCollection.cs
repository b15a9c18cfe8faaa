namespace QVX.Tests;

/// <summary>Race servers live in real time, and call a duel off whose players take too long: these tests wait until nobody else runs.</summary>
[CollectionDefinition("real time", DisableParallelization = true)]
public sealed class RealTimeCollection;
