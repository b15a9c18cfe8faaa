using Vantra;

namespace QVX.UI;

/// <summary>A navigation history for screens that do not use the stack.</summary>
public static class WindowHistory
{
    private sealed class Types
    {
        public readonly Stack<Type> Stack = new();
    }

    private static Stack<Type> History => GameLoop.Current.Part<Types>().Stack;

    /// <summary>Adds a screen unless it is on top already.</summary>
    public static void Push(Type screen)
    {
        if (!PeekEquals(screen)) History.Push(screen);
    }

    /// <summary>Returns null when the history is empty.</summary>
    public static Type? Pop() => History.TryPop(out var screen) ? screen : null;

    /// <summary>Goes back several steps. Returns null when there are fewer.</summary>
    public static Type? PopFromHistory(int depth)
    {
        for (var i = 1; i < depth; i++) Pop();
        return Pop();
    }

    public static Type? Peek() => History.TryPeek(out var screen) ? screen : null;
    public static bool PeekEquals(Type screen) => Peek() == screen;
    public static void Clear() => History.Clear();
}
