using Vantra;

namespace QVX.UI;

/// <summary>For screens that keep a way back of their own, apart from the stack.</summary>
public static class WindowHistory
{
    private sealed class Types
    {
        public readonly Stack<Type> Stack = new();
    }

    private static Stack<Type> History => GameLoop.Current.Part<Types>().Stack;

    /// <summary>A type that is on top already is not added again.</summary>
    public static void Push(Type screen)
    {
        if (!PeekEquals(screen)) History.Push(screen);
    }

    /// <summary>None when there is no way back.</summary>
    public static Type? Pop() => History.TryPop(out var screen) ? screen : null;

    /// <summary>Goes back several steps at once; none when there are fewer.</summary>
    public static Type? PopFromHistory(int depth)
    {
        for (var i = 1; i < depth; i++) Pop();
        return Pop();
    }

    public static Type? Peek() => History.TryPeek(out var screen) ? screen : null;
    public static bool PeekEquals(Type screen) => Peek() == screen;
    public static void Clear() => History.Clear();
}
