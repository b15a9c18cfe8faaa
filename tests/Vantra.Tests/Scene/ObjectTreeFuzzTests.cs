namespace Vantra.Tests;

/// <summary>A fuzz test: trees of objects that change at random from inside their own callbacks.</summary>
public sealed class ObjectTreeFuzzTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<LogMessage> _errors = [];

    public ObjectTreeFuzzTests() => GameLoop.Logged += _errors.Add;

    public void Dispose() => _loop.Dispose();

    /// <summary>Checks the order of its callbacks, and changes the tree in each of them.</summary>
    private sealed class TreeMutator(VisualRandom chance, List<SceneObject> known) : Component
    {
        private bool _hasWoken, _isEnabled, _hasStarted, _isGone;

        protected override void OnWake()
        {
            Hold(!_hasWoken && this.Exists());
            _hasWoken = true;
            Meddle();
        }

        protected override void OnEnable()
        {
            Hold(_hasWoken && !_isEnabled && !_isGone && IsActiveAndEnabled);
            _isEnabled = true;
            Meddle();
        }

        protected override void OnStart()
        {
            Hold(_isEnabled && !_hasStarted);
            _hasStarted = true;
            Meddle();
        }

        protected override void FixedUpdate() => Step();
        protected override void Update() => Step();
        protected override void LateUpdate() => Step();

        protected override void OnDisable()
        {
            Hold(_hasWoken && !_isGone);
            _isEnabled = false;
            Meddle();
        }

        protected override void OnDestroy()
        {
            Hold(_hasWoken && !_isEnabled && !_isGone);
            _isGone = true;
            Meddle();
        }

        private void Step()
        {
            Hold(_hasStarted && _isEnabled && !_isGone && IsActiveAndEnabled);
            Meddle();
        }

        private static void Hold(bool condition)
        {
            if (!condition) throw new InvalidOperationException("out of order");
        }

        private void Meddle()
        {
            var (one, other) = (known[chance.Below(known.Count)], known[chance.Below(known.Count)]);
            switch (chance.Below(30))
            {
                case 0: one.SetActive(false); break;
                case 1 or 2 or 3: one.SetActive(true); break;
                case 4: one.DestroyNow(); break;
                case 5: one.Destroy(); break;
                case 6: Enabled = !Enabled; break;
                case 7 or 15 or 16 or 17 when one.Exists() && other.Exists() && !IsBelow(other, one): one.Transform.SetParent(other.Transform); break;
                case 8 when one.Exists(): one.Transform.SetParent(null); break;
                case 9 or 10 or 11 or 12 when known.Count < 3000: Scenes.Active.Add(New(chance, known)); break;
                case 13 when one.Exists(): one.Add(new TreeMutator(chance, known)); break;
                case 14: DestroyNow(); break;
                case 18 or 19 when Object.Components.Count > 1: Object.Components[^1].DestroyNow(); break;
            }
        }

        private static bool IsBelow(SceneObject? target, SceneObject above)
        {
            for (; target != null; target = target.Parent)
                if (target == above) return true;
            return false;
        }
    }

    private static SceneObject New(VisualRandom chance, List<SceneObject> known)
    {
        var made = new SceneObject($"object {known.Count}", active: chance.Below(4) > 0) { new TreeMutator(chance, known), new TreeMutator(chance, known) };
        known.Add(made);
        return made;
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void CallbacksKeepTheirOrderWhateverHappensInThem(int seed)
    {
        var known = new List<SceneObject>();
        var chance = new VisualRandom(seed);
        for (var i = 0; i < 20; i++) Scenes.Active.Add(New(chance, known));
        for (var i = 0; i < 200; i++) _loop.Step(.02);

        Assert.Empty(_errors.Select(error => error.Text + error.Stack));
    }
}
