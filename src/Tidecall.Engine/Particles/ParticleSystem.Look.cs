namespace Tidecall.Engine;

// How particles are born, move and look. Lengths grow with the object's scale.
public sealed partial class ParticleSystem
{
    public EffectShape Shape { get; init; }

    public Facing Facing { get; init; }

    /// <summary>With <see cref="Facing.Along"/>: how much longer it gets for each metre a second.</summary>
    public float Stretch { get; init; } = 0.35f;

    public EmitterShape Emitter { get; init; }

    /// <summary>The emitter's half sizes; zero is a point.</summary>
    public Vector3 Extents { get; init; }

    public Spread Lifetime { get; init; } = 1;

    /// <summary>Along the direction that the emitter gives.</summary>
    public Spread Speed { get; init; }

    /// <summary>Added to every particle's speed, in the object's space.</summary>
    public Vector3 Velocity { get; init; }

    /// <summary>How far each coordinate of <see cref="Velocity"/> may stray either way.</summary>
    public Vector3 VelocityStray { get; init; }

    public float Gravity { get; init; }

    /// <summary>The share of its speed that a particle loses in a second.</summary>
    public float Drag { get; init; }

    /// <summary>Half its width at birth.</summary>
    public Spread Size { get; init; } = 0.2f;

    /// <summary>Added to the size each second.</summary>
    public float Growth { get; init; }

    /// <summary>What the size is multiplied by from birth (0) to death (1).</summary>
    public Curve? SizeOverLife { get; init; }

    public Spread Angle { get; init; }

    /// <summary>Degrees a second.</summary>
    public Spread Spin { get; init; }

    [Authored]
    public Color Color { get; set; } = Color.White;

    /// <summary>If set, each particle's colour lies somewhere between <see cref="Color"/> and this.</summary>
    public Color? OtherColor { get; init; }

    /// <summary>What the colour is multiplied by from birth (0) to death (1). Without it a particle flares up and fades out.</summary>
    public Gradient? ColorOverLife { get; init; }

    /// <summary>0 covers what lies behind, 1 only adds light; between the two a colour stays clean on a bright sea.</summary>
    public float Light { get; init; }

    /// <summary>Whether living particles move along with the object instead of staying behind in the world.</summary>
    public bool IsLocal { get; init; }

    /// <summary>
    /// Metres by which it is drawn nearer than it is, at the same size and place in the picture, so that nothing close cuts it.
    /// </summary>
    public float DepthBias { get; init; }

    public override void Draw(WorldDrawList list)
    {
        if (count == 0)
            return;

        var world = Object.LocalToWorld;
        var view = list.View;
        var (right, up) = view.Axes(Facing, world);
        foreach (ref readonly var particle in Particles)
        {
            var at = IsLocal ? Vector3.Transform(particle.Position, world) : particle.Position;
            var (x, y) = (right, up);
            if (Facing == Facing.Along && particle.Velocity != Vector3.Zero)
            {
                var way = IsLocal ? Vector3.TransformNormal(particle.Velocity, world) : particle.Velocity;
                (x, y) = (view.Across(at, way), Vector3.Normalize(way) + way * Stretch);
            }
            else if (particle.Angle != 0)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(particle.Angle));
                (x, y) = (right * cos + up * sin, up * cos - right * sin);
            }

            var size = particle.Size * world.X.Length();
            if (DepthBias > 0)
            {
                var nearer = MathF.Max(0.5f, 1 - DepthBias / Vector3.Distance(view.Position, at));
                (at, size) = (Vector3.Lerp(view.Position, at, nearer), size * nearer);
            }

            list.AddEffect(Shape, at, x * size, y * size, QuadVertex.Paint(ColorOf(particle), Light));
        }
    }

    private Color ColorOf(in Particle particle)
    {
        var life = particle.Age / particle.Lifetime;
        if (ColorOverLife is not null)
            return particle.Color * ColorOverLife.Evaluate(life);

        return particle.Color.WithAlpha(particle.Color.A * MathF.Min(1, (1 - life) * 2.5f) * MathF.Min(1, particle.Age * 30 + 0.3f));
    }

    /// <param name="lag">How far behind the object's present place it is born, for a stream without gaps behind a fast object.</param>
    private Particle Bear(in Matrix4x4 world, Vector3 lag)
    {
        var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
        var outward = Emitter switch
        {
            EmitterShape.Sphere => dice.Direction(),
            EmitterShape.Circle => new Vector3(sin, 0, cos),
            EmitterShape.Hoop => new Vector3(sin, cos, 0),
            _ => Vector3.UnitZ,
        };
        var position = (Emitter == EmitterShape.Box ? dice.InCube() : outward) * Extents;
        var velocity = outward * dice.Within(Speed) + Velocity + dice.InCube() * VelocityStray;
        var size = dice.Within(Size);
        return new Particle
        {
            Position = IsLocal ? position : Vector3.Transform(position, world) - lag,
            Velocity = IsLocal ? velocity : Vector3.TransformNormal(velocity, world),
            Lifetime = dice.Within(Lifetime),
            StartSize = size,
            Size = size * (SizeOverLife?.Evaluate(0) ?? 1),
            Angle = dice.Within(Angle),
            Spin = dice.Within(Spin),
            Color = OtherColor is { } other ? Color.Lerp(Color, other, dice.Next()) : Color,
        };
    }

    private void Move(ref Particle particle, float deltaTime, float scale)
    {
        particle.Velocity.Y -= Gravity * scale * deltaTime;
        particle.Velocity *= MathF.Max(0, 1 - Drag * deltaTime);
        particle.Position += particle.Velocity * deltaTime;
        particle.Angle += particle.Spin * deltaTime;
        var size = MathF.Max(0, particle.StartSize + Growth * particle.Age);
        particle.Size = size * (SizeOverLife?.Evaluate(particle.Age / particle.Lifetime) ?? 1);
    }
}
