namespace QVX.Tests;

/// <summary>Players who play for hours, one after the other: two windows on two threads crash the window system.</summary>
[CollectionDefinition("evenings")]
[Trait("Process", "evenings")]
public sealed class EveningsCollection;
