using System.Numerics;

namespace Vantra;

/// <summary>
/// Emits particles: smoke, flames, spray, rain. It runs in game time, and pauses with it. Particles live in
/// the world: unless <see cref="InheritedMovement"/> is set, they stay behind when the object moves on. Their size does
/// not follow the object's scale.
/// </summary>
[RunOrder(FrameStage.LateUpdate, 200)] // after the object that carries it has moved
public sealed class ParticleSystem : Component
{
    private readonly VisualRandom _chance = new(7);
    private Particle[] _particles = [];
    private InstanceBuffer? _buffer;
    private MeshRenderer? _renderer;
    private Vector3 _lastPosition;
    private float _time, _due;
    private bool _isEmitting;

    private struct Particle
    {
        public Vector3 Position, Velocity;
        public float Age, Lifetime, Size, Turn, Spin;
        public Color Color;
    }

    [Authored] public required Material Material { get; set; }

    /// <summary>Seconds of one cycle; with <see cref="IsLooping"/> another one follows.</summary>
    [Authored] public float Duration { get; set; } = 1;
    [Authored] public bool IsLooping { get; set; } = true;
    [Authored] public bool PlaysAtStart { get; set; } = true;

    /// <summary>Number of particles per second; <see cref="RateOverDistance"/> adds some for each metre that the object travels.</summary>
    [Authored] public float Rate { get; set; } = 10;
    [Authored] public float RateOverDistance { get; set; }

    /// <summary>Number of particles that are emitted at once when a cycle begins.</summary>
    [Authored] public int Burst { get; set; }
    [Authored] public int MaxParticles { get; set; } = 200;

    [Authored] public RandomRange StartLifetime { get; set; } = 1;
    [Authored] public RandomRange StartSpeed { get; set; } = 1;
    [Authored] public RandomRange StartSize { get; set; } = .1f;
    [Authored] public Color StartColor { get; set; } = Color.White;

    /// <summary>Factors on the authored values, which may change while the system runs.</summary>
    [Authored] public float StartLifetimeMultiplier { get; set; } = 1;
    [Authored] public float StartSpeedMultiplier { get; set; } = 1;
    [Authored] public float RateMultiplier { get; set; } = 1;

    /// <summary>Radius of the disc on which particles start, perpendicular to the object's forward.</summary>
    [Authored] public float Radius { get; set; }
    /// <summary>Degrees by which their directions differ from the object's forward, at most.</summary>
    [Authored] public float Angle { get; set; } = 15;

    /// <summary>If set, particles start on the surface of this mesh instead, and move along its normals.</summary>
    [Authored(Optional = true)] public MeshRenderer? Surface { get; set; }

    /// <summary>Vertical acceleration in metres per second squared; up is positive.</summary>
    [Authored] public float Lift { get; set; }

    /// <summary>Share of the speed that is lost to the air in a second.</summary>
    [Authored] public float Drag { get; set; }

    /// <summary>Share of the object's own movement that particles follow: with 1, a flame stays at its torch.</summary>
    [Authored] public float InheritedMovement { get; set; }

    /// <summary>Degrees per second.</summary>
    [Authored] public RandomRange Spin { get; set; } = 0;

    /// <summary>Factors over the life of each particle, from 0 to 1.</summary>
    [Authored(Optional = true)] public Curve? SizeOverLife { get; set; }
    [Authored(Optional = true)] public Curve? AlphaOverLife { get; set; }

    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }
    public bool IsStopped => !IsPlaying && !IsPaused;
    public int ParticleCount { get; private set; }

    /// <summary>Can be disabled while there is nothing to see.</summary>
    public MeshRenderer Renderer => _renderer ??= CreateRenderer();

    /// <summary>Starts the system and those below it. Systems that play already are not restarted.</summary>
    public void Play() => OnEach(Object, static system => system.PlayAlone());

    /// <summary>Stops emitting. Existing particles live to their end.</summary>
    public void Stop() => OnEach(Object, static system => system.StopAlone());

    public void Pause()
    {
        if (!IsPlaying) return;
        (IsPlaying, IsPaused) = (false, true);
    }

    /// <summary>Removes all particles at once.</summary>
    public void Clear() => ParticleCount = 0;

    protected internal override void OnStart()
    {
        _lastPosition = Transform.Position;
        if (PlaysAtStart) PlayAlone();
    }

    protected internal override void OnEnable() => Renderer.Enabled = true;
    protected internal override void OnDisable() => Renderer.Enabled = false;

    protected internal override void LateUpdate()
    {
        var delta = GameTime.Delta;
        var movement = Transform.Position - _lastPosition;
        _lastPosition = Transform.Position;
        if (!IsPlaying || delta <= 0) return;
        Age(delta, movement * InheritedMovement);
        if (_isEmitting) Emit(delta, movement);
        if (!_isEmitting && ParticleCount == 0) IsPlaying = false;
        Show();
    }

    /// <summary>Allocates nothing, since an engine at its rev limiter calls this in every frame.</summary>
    private static void OnEach(SceneObject root, Action<ParticleSystem> action)
    {
        if (!root.ActiveInHierarchy) return;
        for (var i = 0; i < root.Components.Count; i++)
            if (root.Components[i] is ParticleSystem system) action(system);
        for (var i = 0; i < root.Transform.Children.Count; i++) OnEach(root.Transform.Children[i].Object, action);
    }

    private void PlayAlone()
    {
        if (IsPaused) (IsPlaying, IsPaused) = (true, false);
        if (_isEmitting) return;
        (_time, _due, _lastPosition) = (0, Burst, Transform.Position);
        _isEmitting = IsPlaying = true;
    }

    private void StopAlone()
    {
        _isEmitting = false;
        if (IsPaused) (IsPlaying, IsPaused) = (true, false); // paused particles live to their end as well
    }

    private void Age(float delta, Vector3 carry)
    {
        var kept = MathF.Max(1 - Drag * delta, 0);
        for (var i = 0; i < ParticleCount; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += delta;
            if (particle.Age >= particle.Lifetime)
            {
                particle = _particles[--ParticleCount];
                i--;
                continue;
            }
            particle.Velocity = particle.Velocity * kept + Vector3.UnitY * (Lift * delta);
            particle.Position += particle.Velocity * delta + carry;
            particle.Turn += particle.Spin * delta;
        }
    }

    private void Emit(float delta, Vector3 movement)
    {
        _time += delta;
        _due += Rate * RateMultiplier * delta + RateOverDistance * movement.Length();
        if (_time >= Duration)
        {
            if (IsLooping) (_time, _due) = (_time % MathF.Max(Duration, delta), _due + Burst);
            else _isEmitting = false;
        }
        var count = Math.Min((int)_due, Math.Max(MaxParticles - ParticleCount, 0));
        _due -= (int)_due;
        if (_particles.Length < ParticleCount + count) Array.Resize(ref _particles, Math.Max(MaxParticles, ParticleCount + count));
        for (var i = 0; i < count; i++)
        {
            // Spread over the movement of this frame; fast emitters would otherwise leave clusters.
            var share = (i + _chance.Next()) / count;
            _particles[ParticleCount++] = Create(movement * ((share - 1) * (1 - InheritedMovement)), delta * (1 - share));
        }
    }

    private Particle Create(Vector3 offset, float age)
    {
        var (position, direction) = Surface is { } surface ? OnSurface(surface) : OnDisc();
        var speed = StartSpeed.Pick(_chance) * StartSpeedMultiplier;
        return new()
        {
            Position = position + offset + direction * (speed * age),
            Velocity = direction * speed,
            Age = age,
            Lifetime = StartLifetime.Pick(_chance) * StartLifetimeMultiplier,
            Size = StartSize.Pick(_chance),
            Turn = _chance.Between(0, 360),
            Spin = Spin.Pick(_chance),
            Color = StartColor,
        };
    }

    private (Vector3 Position, Vector3 Direction) OnDisc()
    {
        var (sin, cos) = MathF.SinCos(_chance.Between(0, MathF.Tau));
        var distance = MathF.Sqrt(_chance.Next());
        var (lean, ahead) = MathF.SinCos(Maths.ToRadians(Angle) * distance);
        var aside = new Vector3(cos, sin, 0);
        return (Transform.Position + Transform.ToWorldDirection(aside * (Radius * distance)),
            Transform.ToWorldDirection(aside * lean + Vector3.UnitZ * ahead));
    }

    private (Vector3 Position, Vector3 Direction) OnSurface(MeshRenderer surface)
    {
        if (surface.Mesh is not { VertexCount: > 0 } mesh || mesh.Positions.IsEmpty) return OnDisc();
        var vertex = _chance.Below(mesh.VertexCount);
        var normal = mesh.Normals.IsEmpty ? Vector3.UnitY : mesh.Normals[vertex];
        return (surface.Transform.ToWorldPoint(mesh.Positions[vertex]), surface.Transform.ToWorldDirection(normal));
    }

    private void Show()
    {
        var renderer = Renderer;
        var instances = _buffer!.Rewrite(ParticleCount);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        for (var i = 0; i < ParticleCount; i++)
        {
            ref readonly var particle = ref _particles[i];
            var life = particle.Age / particle.Lifetime;
            var size = particle.Size * (SizeOverLife?.Evaluate(life) ?? 1);
            var color = particle.Color;
            instances[i] = new(new(particle.Position, size), new(particle.Velocity, Maths.ToRadians(particle.Turn)),
                new(color.R, color.G, color.B, color.A * (AlphaOverLife?.Evaluate(life) ?? 1)), new(life, i, 0, 0));
            min = Vector3.Min(min, particle.Position - new Vector3(size));
            max = Vector3.Max(max, particle.Position + new Vector3(size));
        }
        renderer.WorldBounds = ParticleCount == 0 ? default(Box) : Box.Between(min, max);
    }

    private MeshRenderer CreateRenderer()
    {
        _buffer = new(Sprites.Nothing);
        var renderer = new MeshRenderer { Mesh = Sprites.Quad, Material = Material, Instances = _buffer, WorldBounds = Sprites.Anywhere, IsHelper = true };
        Object.Add(renderer);
        return renderer;
    }
}
