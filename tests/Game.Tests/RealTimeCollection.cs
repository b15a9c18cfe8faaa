namespace QVX.Tests;

/// <summary>Race servers run in real time and cancel duels whose players take too long, so these tests must not run in parallel with others.</summary>
[CollectionDefinition("real time", DisableParallelization = true)]
[Trait("Process", "servers")]
public sealed class RealTimeCollection;
