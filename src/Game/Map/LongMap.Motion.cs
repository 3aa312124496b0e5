namespace Quillet.Game;

// How the map moves: it follows the finger, glides on, and stops at both ends.
public abstract partial class LongMap : IDragTarget, IWheelTarget
{
    /// <summary>What the glide loses in a second, in pixels a frame on a screen that is 1280 high.</summary>
    private const float friction = 10;
    private const float FrameRate = 60, WheelSpeed = 16.25f;
    /// <summary>What five steps of the wheel bring. On Linux a touchpad tells of a swipe in a step a frame.</summary>
    private const float MostByWheel = 36;
    /// <summary>How quickly the measured speed follows the finger's: half of the way in a 60th of a second.</summary>
    private const float Measuring = 41.6f;
    /// <summary>The player's level stands below the middle: what lies ahead matters more.</summary>
    protected const float CameraOffset = 0.1f;

    /// <summary>Pixels in a 60th of a second.</summary>
    private float inertion;
    private float lastPosition, stepped;
    private bool drag;
    private Tween? moving;

    /// <summary>Whether the camera is on its way by itself.</summary>
    public bool IsMoving => moving is { IsDone: false };

    /// <summary>How much the lower end keeps above the screen's edge, in canvas units.</summary>
    protected virtual float BottomMargin => 0;

    private float EndBelow => BottomMargin * Stage.Screen.Size.Y / Canvas.GetFittedSize(Canvas.WordGameSize, null).Y;

    private static float ScreenUnit => Stage.Screen.Size.Y / Canvas.WordGameSize.Y;

    public Tween AutoMoveCamera(Vec2 target, float duration)
    {
        inertion = 0;
        moving?.Kill();
        var aim = target.Y + mapCamera.RealViewHeight * CameraOffset;
        if (locationsList.TryGetValue(0, out var first))
            aim = Math.Max(aim, first.previousLocationConnector.Y + mapCamera.RealViewHeight * (0.5f - EndBelow / Stage.Screen.Size.Y));
        if (locationsList.TryGetValue(PieceCount - 1, out var last)) aim = Math.Min(aim, last.nextLocationConnector.Y - mapCamera.RealViewHeight / 2);
        return moving = this.TweenValue(mapCamera.Y, aim, duration, y => mapCamera.Y = y).Ease(Ease.CubicInOut);
    }

    protected override void OnUpdate()
    {
        if (drag)
        {
            // A finger that rests lets nothing glide on.
            var seconds = Stage.Clock.RealDelta;
            inertion = float.Lerp(inertion, stepped / Math.Max(seconds * FrameRate, 0.1f), 1 - MathF.Exp(-Measuring * seconds));
            stepped = 0;
            return;
        }
        if (Stage.Input.WasAnythingPressed) inertion = 0;
        // Also at rest: what comes near while the camera moves by itself is found so.
        Move(inertion * Stage.Clock.RealDelta * FrameRate);
        var slower = Stage.Clock.RealDelta * friction * ScreenUnit;
        inertion = Math.Abs(inertion) <= slower ? 0 : inertion - Math.Sign(inertion) * slower;
    }

    /// <summary>By so many pixels; the map follows the finger.</summary>
    private void Move(float dy)
    {
        if (locationsList.TryGetValue(0, out var first) && GetScreenPosition(first.previousLocationConnector).Y is var low && dy + low >= EndBelow)
            (inertion, dy) = (0, EndBelow - low);
        if (locationsList.TryGetValue(PieceCount - 1, out var last) && GetScreenPosition(last.nextLocationConnector).Y is var high
            && dy + high <= Stage.Screen.Size.Y)
        {
            (inertion, dy) = (0, Stage.Screen.Size.Y - high);
        }
        mapCamera.Y -= dy * mapCamera.RealViewHeight / Stage.Screen.Size.Y;

        present.Clear();
        present.AddRange(locationsList.Values);
        foreach (var location in present) location.OnPositionChanged();
        if (CurrentLevelIsVisible() == currentLevelVisable) return;
        currentLevelVisable = !currentLevelVisable;
        EventDispatcher.TriggerEvent(GlobalEvents.MapCurrentLevelVisible, currentLevelVisable);
    }

    // ---- the pointer ----

    bool IDragTarget.StartsDragOnPress => Math.Abs(inertion) > 2;
    bool IDragTarget.WantsDrag(Vec2 direction) => true;

    void IDragTarget.OnDragStart(Vec2 screen)
    {
        moving?.Kill();
        (drag, inertion, stepped, lastPosition) = (true, 0, 0, screen.Y);
    }

    void IDragTarget.OnDrag(Vec2 screen)
    {
        var step = screen.Y - lastPosition;
        (lastPosition, stepped) = (screen.Y, stepped + step);
        Move(step);
    }

    void IDragTarget.OnDragEnd(Vec2 screen) => drag = false;
    void IDragTarget.OnDragCancel() => (drag, inertion) = (false, 0);

    bool IWheelTarget.OnWheel(Vec2 steps)
    {
        if (steps.Y == 0) return true;
        moving?.Kill();
        // Windows tells of a swipe in parts of a step, and lets it roll out by itself, too.
        if (Stage.Input.HasPreciseScrolling || steps.Y % 1 != 0)
        {
            inertion = 0;
            Move(-steps.Y * Scroller.WheelStep * ScreenUnit);
            return true;
        }
        // The way of a glide grows with the square of its speed: so each step leads as far as the first, however quickly they come.
        var way = inertion * Math.Abs(inertion) - steps.Y * WheelSpeed * WheelSpeed * ScreenUnit * ScreenUnit;
        // A throw may be quicker, and isn't slowed down.
        var most = Math.Max(MostByWheel * ScreenUnit, Math.Abs(inertion));
        // Whoever turns back has come too far: the first step back stops it at least.
        inertion = way * steps.Y > 0 ? 0 : Math.Sign(way) * Math.Min(MathF.Sqrt(Math.Abs(way)), most);
        return true;
    }
}
