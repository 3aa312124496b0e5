namespace Quillet.Game;

// How the map scrolls: it follows the finger, glides on after release, and stops at both ends. The pieces of the map and its camera are in LongMap.cs.
public abstract partial class LongMap : IDragTarget, IWheelTarget
{
    /// <summary>How much speed a glide loses per second, in pixels per frame on a screen that is 1280 pixels high.</summary>
    private const float Deceleration = 10;

    /// <summary>Speeds are measured in pixels per frame at this rate, whatever the real one is.</summary>
    private const float FrameRate = 60;

    /// <summary>The speed that one step of the wheel gives to a map at rest.</summary>
    private const float WheelSpeed = 16.25f;

    /// <summary>
    /// The highest speed that the wheel can give to the map, reached after five quick steps. Without a limit, a swipe on a touchpad would be much too
    /// fast on Linux, which reports it as one step per frame.
    /// </summary>
    private const float MaxWheelSpeed = 36;

    /// <summary>How quickly the measured speed follows the finger's speed: half of the difference is gone after a 60th of a second.</summary>
    private const float SpeedTrackingRate = 41.6f;

    /// <summary>The camera looks this share of the screen's height above the player's level, since what lies ahead matters more.</summary>
    protected const float CameraOffset = 0.1f;

    /// <summary>The speed of the glide in pixels per 60th of a second.</summary>
    private float glideSpeed;

    private float lastPointerY;

    /// <summary>How far the finger has dragged the map since the last frame, in pixels.</summary>
    private float draggedDistance;

    private bool isDragged;
    private Tween? cameraTween;

    /// <summary>Whether <see cref="AutoMoveCamera"/> is moving the camera.</summary>
    public bool IsMoving => cameraTween is { IsDone: false };

    /// <summary>How far above the screen's lower edge the map's lower end stops, in canvas units.</summary>
    protected virtual float BottomMargin => 0;

    private float BottomMarginInPixels => BottomMargin * Stage.Screen.Size.Y / Canvas.GetFittedSize(Canvas.WordGameSize, null).Y;

    /// <summary>The number of pixels per canvas unit. The canvas is 1280 units high.</summary>
    private static float ScreenUnit => Stage.Screen.Size.Y / Canvas.WordGameSize.Y;

    /// <summary>Moves the camera to a position on the map, as far as the map's ends allow it.</summary>
    public Tween AutoMoveCamera(Vec2 target, float duration)
    {
        glideSpeed = 0;
        cameraTween?.Kill();
        var targetY = target.Y + mapCamera.RealViewHeight * CameraOffset;
        if (loadedPieces.TryGetValue(0, out var first))
        {
            var lowest = first.LowerEnd.Y + mapCamera.RealViewHeight * (0.5f - BottomMarginInPixels / Stage.Screen.Size.Y);
            targetY = Math.Max(targetY, lowest);
        }
        if (loadedPieces.TryGetValue(PieceCount - 1, out var last))
            targetY = Math.Min(targetY, last.UpperEnd.Y - mapCamera.RealViewHeight / 2);
        cameraTween = this.TweenValue(mapCamera.Y, targetY, duration, y => mapCamera.Y = y).Ease(Ease.CubicInOut);
        return cameraTween;
    }

    protected override void OnUpdate()
    {
        if (isDragged)
        {
            // Measured in every frame, so that the map doesn't glide on if the finger rests before it lets go.
            var seconds = Stage.Clock.RealDelta;
            var currentSpeed = draggedDistance / Math.Max(seconds * FrameRate, 0.1f);
            glideSpeed = float.Lerp(glideSpeed, currentSpeed, 1 - MathF.Exp(-SpeedTrackingRate * seconds));
            draggedDistance = 0;
            return;
        }
        if (Stage.Input.WasAnythingPressed) glideSpeed = 0;
        // Needed without a glide too: while a tween moves the camera, this creates the pieces that come into view.
        Scroll(glideSpeed * Stage.Clock.RealDelta * FrameRate);
        var loss = Stage.Clock.RealDelta * Deceleration * ScreenUnit;
        glideSpeed = Math.Abs(glideSpeed) <= loss ? 0 : glideSpeed - Math.Sign(glideSpeed) * loss;
    }

    /// <summary>Moves the map up by this many pixels, or down if negative, but not beyond its ends.</summary>
    private void Scroll(float dy)
    {
        dy = LimitToEnds(dy);
        mapCamera.Y -= dy * mapCamera.RealViewHeight / Stage.Screen.Size.Y;

        piecesToUpdate.Clear();
        piecesToUpdate.AddRange(loadedPieces.Values);
        foreach (var piece in piecesToUpdate) piece.OnPositionChanged();

        var isVisibleNow = CurrentLevelIsVisible();
        if (isVisibleNow == isCurrentLevelVisible) return;
        isCurrentLevelVisible = isVisibleNow;
        EventDispatcher.TriggerEvent(GlobalEvents.MapCurrentLevelVisible, isCurrentLevelVisible);
    }

    /// <summary>Shortens a movement that would leave a gap beyond an end of the map, and stops the glide there.</summary>
    private float LimitToEnds(float dy)
    {
        if (loadedPieces.TryGetValue(0, out var first))
        {
            var lowerEnd = GetScreenPosition(first.LowerEnd).Y;
            if (dy + lowerEnd >= BottomMarginInPixels)
            {
                glideSpeed = 0;
                dy = BottomMarginInPixels - lowerEnd;
            }
        }
        if (loadedPieces.TryGetValue(PieceCount - 1, out var last))
        {
            var upperEnd = GetScreenPosition(last.UpperEnd).Y;
            if (dy + upperEnd <= Stage.Screen.Size.Y)
            {
                glideSpeed = 0;
                dy = Stage.Screen.Size.Y - upperEnd;
            }
        }
        return dy;
    }

    // ---- the pointer ----

    /// <summary>Pressing a map that glides stops it, and must not click the level under the pointer.</summary>
    bool IDragTarget.StartsDragOnPress => Math.Abs(glideSpeed) > 2;

    bool IDragTarget.WantsDrag(Vec2 direction) => true;

    void IDragTarget.OnDragStart(Vec2 screenPosition)
    {
        cameraTween?.Kill();
        isDragged = true;
        glideSpeed = 0;
        draggedDistance = 0;
        lastPointerY = screenPosition.Y;
    }

    void IDragTarget.OnDrag(Vec2 screenPosition)
    {
        var step = screenPosition.Y - lastPointerY;
        lastPointerY = screenPosition.Y;
        draggedDistance += step;
        Scroll(step);
    }

    void IDragTarget.OnDragEnd(Vec2 screenPosition) => isDragged = false;

    void IDragTarget.OnDragCancel()
    {
        isDragged = false;
        glideSpeed = 0;
    }

    bool IWheelTarget.OnWheel(Vec2 steps)
    {
        if (steps.Y == 0) return true;
        cameraTween?.Kill();
        // On macOS and Windows, a touchpad sends small movements and continues them after the swipe. The map only follows, without a glide of its own.
        // Windows reports these movements as fractions of a step.
        if (Stage.Input.HasPreciseScrolling || steps.Y % 1 != 0)
        {
            glideSpeed = 0;
            Scroll(-steps.Y * Scroller.WheelStep * ScreenUnit);
            return true;
        }
        // The length of a glide grows with the square of its speed. Adding up the squares makes each step move the map equally far,
        // however quickly the steps follow each other.
        var signedSquare = glideSpeed * Math.Abs(glideSpeed) - steps.Y * WheelSpeed * WheelSpeed * ScreenUnit * ScreenUnit;
        // A glide after a drag may be faster than the wheel's limit. The wheel doesn't slow it down.
        var maxSpeed = Math.Max(MaxWheelSpeed * ScreenUnit, Math.Abs(glideSpeed));
        // A step against the glide stops the map if it isn't enough to turn it round.
        var isStillGlidingBack = signedSquare * steps.Y > 0;
        glideSpeed = isStillGlidingBack ? 0 : Math.Sign(signedSquare) * Math.Min(MathF.Sqrt(Math.Abs(signedSquare)), maxSpeed);
        return true;
    }
}
