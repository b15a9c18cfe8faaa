using Vantra;
using Vantra.Ui;

namespace QVX.UI;

// Each type of screen has one instance, created on first use.
public sealed partial class Screens
{
    private const string ScreenAddresses = "Screens/";
    private const int OverAllCanvases = 100;

    /// <exception cref="InvalidOperationException">The screen has no template.</exception>
    public static new T Get<T>() where T : BaseScreen => (T)Instance.Get(typeof(T));

    /// <summary>Returns the address of a screen's template.</summary>
    public static string TypeToScreenPath(Type screen) => ScreenAddresses + screen.Name;

    /// <summary>Destroys the screens. Each is created again on its next use.</summary>
    /// <param name="excludeCurrent">Keeps the top screen as the only one in the stack.</param>
    public static void UnloadAllScreens(bool excludeCurrent)
    {
        var current = excludeCurrent ? CurrentScreen : null;
        var loaded = Instance._loadedScreens;
        BaseScreen[] unloaded = [.. loaded.Values.Where(screen => screen != current)];
        State.Active.Clear();
        loaded.Clear();
        if (current is not null)
        {
            loaded.Add(current.GetType(), current);
            State.Active.Add(current);
        }
        foreach (var screen in unloaded)
        {
            Release(screen);
            (screen.Options.DontCreateInTheStack ? screen.Transform.Root.Object : screen.Object).DestroyNow();
        }
        State.Changed.Fire();
    }

    /// <summary>Logs errors, so that one screen's failure does not affect the others that are closed with it.</summary>
    private static void Release(BaseScreen screen)
    {
        try { screen.OnLeftStack(); }
        catch (Exception e) { Log.Info($"Screens can't unload screen: {screen.GetType()}! {e}"); }
    }

    private BaseScreen Get(Type type)
    {
        if (_loadedScreens.TryGetValue(type, out var known)) return known;
        if (Assets.Make(TypeToScreenPath(type))?.Get<BaseScreen>() is not { } screen || screen.GetType() != type)
            throw new InvalidOperationException($"Unknown screen: there is no {type.Name} under \"{TypeToScreenPath(type)}\".");
        Place(screen);
        return _loadedScreens[type] = screen;
    }

    private void Place(BaseScreen screen)
    {
        var root = screen.Object;
        AddCommonParts(root);
        root.SetActive(false);
        root.Transform.ResetTransform();
        if (root.Transform is RectTransform rect)
        {
            (rect.AnchorMin, rect.AnchorMax) = (new(0, 0), new(1, 1));
            (rect.OffsetMin, rect.OffsetMax) = (new(0, 0), new(0, 0));
        }
        if (!screen.Options.DontCreateInTheStack)
        {
            Object.Add(root);
            return;
        }
        root.Layer = _blurLayer; // in front of blurred backgrounds
        Scenes.Persistent.Add(new SceneObject($"{root.Name} canvas") { new Canvas { Order = OverAllCanvases }, root });
    }

    /// <summary>Adds what every screen needs: its own layer and blur, and click sounds for its controls.</summary>
    private static void AddCommonParts(SceneObject screen)
    {
        screen.GetOrAdd<ScreenLayer>();
        screen.GetOrAdd<ScreenBlurController>();
        UIClickSound.AddTo(screen);
    }
}
