namespace Quillet.Game.Tiles;

/// <summary>A tile as it is seen: face or back, in light or shade. It moves by itself; what a tap on it means says the rule.</summary>
public sealed class BaseBlock : Node, IPointerTarget
{
    public const float MASK_A = 0.65f, MASK_FLASHLIGHT = 0.35f, MASK_COVERED = 0.16f;
    public const float FlipDuration = 37 / 120f;
    public const float recallScale = 0.8f, selectScale = 0.94f;

    private const float MIN_MOVE_TIME = 0.3f, MAX_MOVE_TIME = 0.6f, moveSpeedAtBoard = 1800;
    private const float SCALE_FACTOR = 1.12f, PressTime = 0.12f, ShadeTime = 0.25f, VanishTime = 0.3f, ShakeTime = 0.5f;
    private const float Hop = 200, HopShare = 0.2f;

    private static readonly Color MaskColor = "#3c49a8";
    private static readonly Picture Back = "tiles/back", Mask = "tiles/shade", Rim = "tiles/rim", HintRim = "tiles/rim-hint",
        HintSign = $"props/{TileGamePropId.TILE_HINTNEW_ID}";
    private static readonly Vec2 HintSize = (44, 44);
    private static readonly Picture[] Faces = [.. Enumerable.Range(0, CardDeal.FaceCount).Select(static face => (Picture)$"tiles/{face}")];

    private readonly Action<BaseBlock> tap;
    private Tween? way, fading, pressing, turning, shaking;
    private float wayLength, progress;
    private Vec2 aim;

    public BaseBlock(Tile tile, Vec2 size, Action<BaseBlock> tap)
    {
        (Tile, this.tap, Size, Touchable) = (tile, tap, size, true);
        Name = $"{tile.Place?.Index}";
    }

    public Tile Tile { get; }

    /// <summary>Whether a tap does anything now. Only then it gives way under the pointer.</summary>
    public Func<Tile, bool> CanTap { get; init; } = static _ => true;

    /// <summary>Its outline, for guides.</summary>
    public static Picture OutlinePicture => Mask;

    public static Picture GetFacePicture(int card) => Faces[Math.Clamp(card, 0, Faces.Length - 1)];

    /// <summary>Whether it is on its way to another place.</summary>
    public bool IsFlying => way is { IsDone: false };

    /// <summary>How dark it lies.</summary>
    public float Shade { get; private set; }
    /// <summary>How much of the face is seen through the back.</summary>
    public float FaceVisibility { get; set; } = 1;
    /// <summary>Chosen by the player.</summary>
    public bool Highlighted { get; set; }
    /// <summary>Shown by a hint.</summary>
    public bool Hinted { get; set; }

    public void ShadeTo(float shade)
    {
        if (Math.Abs(shade - Shade) < 0.001f && fading is not { IsDone: false }) return;
        fading?.Kill();
        fading = this.TweenValue(Shade, shade, ShadeTime, value => Shade = value);
    }

    public void SetShade(float shade)
    {
        fading?.Kill();
        Shade = shade;
    }

    /// <summary>Turns over until so much of the face is seen.</summary>
    public void FlipTo(float faceShown)
    {
        turning?.Kill();
        var before = FaceVisibility;
        turning = this.TweenValue(0, 1, FlipDuration, share =>
        {
            if (share >= 0.5f) FaceVisibility = faceShown;
            else FaceVisibility = before;
            Scale = (Scale.Y * Math.Max(Math.Abs(1 - 2 * share), 0.02f), Scale.Y);
        }).Ease(Ease.SineInOut);
    }

    /// <summary>Flies into the tray with a hop. When it is sent elsewhere on its way, the rest of the way takes the rest of the time.</summary>
    /// <returns>The seconds that it takes.</returns>
    public float MoveToSelectArea(Vec2 target)
    {
        var again = IsFlying;
        if (again && target == aim) return 0;
        way?.Kill();
        var (from, scale) = (Position, Scale.X);
        wayLength = again ? wayLength * (1 - progress) : Math.Clamp(Vec2.Distance(from, target) / moveSpeedAtBoard, MIN_MOVE_TIME, MAX_MOVE_TIME);
        (aim, progress) = (target, 0);
        way = this.TweenValue(0, 1, wayLength, share =>
        {
            progress = share;
            Position = (from.X + (target.X - from.X) * share, again ? float.Lerp(from.Y, target.Y, share) : HopAt(from.Y, target.Y, share));
            Scale = Vec2.One * float.Lerp(scale, selectScale, share);
        });
        return wayLength;
    }

    /// <summary>Goes to a place in its layer, straight.</summary>
    public Tween Glide(Vec2 target, float scale, float seconds)
    {
        way?.Kill();
        (aim, wayLength, progress) = (target, seconds, 0);
        var (from, size) = (Position, Scale.X);
        return way = this.TweenValue(0, 1, seconds, share =>
        {
            progress = share;
            (Position, Scale) = (Vec2.Lerp(from, target, share), Vec2.One * float.Lerp(size, scale, share));
        });
    }

    /// <summary>Is there at once, wherever it was on its way to.</summary>
    public void PutAt(Vec2 place, float scale)
    {
        way?.Kill();
        shaking?.Kill();
        (Position, Scale) = (place, (scale, scale));
    }

    /// <summary>It can't be taken.</summary>
    public void Shake()
    {
        if (!IsFlying) shaking = this.PunchPosition((15, 0), ShakeTime, 10);
    }

    /// <summary>Where it is or will be when it has arrived.</summary>
    public Vec2 Destination => IsFlying ? aim : Position;

    /// <summary>Shrinks and is gone.</summary>
    public void Vanish()
    {
        Touchable = false;
        this.ScaleTo(0, VanishTime).Ease(Ease.BackIn).Then(Destroy);
    }

    /// <summary>A tap by code.</summary>
    public void Press() => tap(this);

    void IPointerTarget.OnPress(Vec2 screen) => PressTo(SCALE_FACTOR);
    void IPointerTarget.OnCancel() => PressTo(1);

    void IPointerTarget.OnRelease(Vec2 screen, bool inside)
    {
        PressTo(1);
        if (!inside) return;
        tap(this);
        // The second click of a double click neither takes what lies behind it, nor gives up the choice again.
        if (IsFlying || Highlighted) Stage.Input.IgnoreSecondClick(screen);
    }

    /// <summary>In flight it hides nothing from the pointer.</summary>
    protected override bool ContainsPoint(Vec2 local, Vec2 size) => !IsFlying && base.ContainsPoint(local, size);

    protected override void Draw(Painter to, Vec2 size)
    {
        var rect = Rect;
        if (FaceVisibility > 0) to.Picture(GetFacePicture(Tile.Card), rect, Color.White);
        if (FaceVisibility < 1) to.Picture(Back, rect, Color.White.Fade(1 - FaceVisibility));
        if (Highlighted || Hinted) to.Picture(Highlighted ? Rim : HintRim, rect, Color.White);
        if (Hinted) DrawSign(to, rect.Max - HintSize / 2);
        if (Shade > 0) to.Picture(Mask, rect, MaskColor.Fade(Shade));
    }

    /// <summary>It beckons, so that one finds the pair among many tiles.</summary>
    private static void DrawSign(Painter to, Vec2 middle)
    {
        var size = HintSize * (1.1f + 0.2f * MathF.Sin(Stage.Scenes.AnimationTime * 6));
        to.Picture(HintSign, new(middle - size / 2, size), Color.White);
    }

    private void PressTo(float size)
    {
        pressing?.Kill();
        if (size > 1 && !CanTap(Tile)) return;
        // Larger than its place, it lies over its neighbours.
        pressing = this.TweenValue(PressScale, size, PressTime, value => (PressScale, Order) = (value, value > 1 ? 1 : 0));
    }

    private static float HopAt(float from, float to, float share)
    {
        var top = from + Hop;
        if (share < HopShare) return float.Lerp(from, top, Ease.SineOut(share / HopShare));
        return float.Lerp(top, to, Ease.SineInOut((share - HopShare) / (1 - HopShare)));
    }
}
