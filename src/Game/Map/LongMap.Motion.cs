namespace Quillet.Game;

// Scrolls the map: it follows the finger, glides on after release, and stops at both ends.
public abstract partial class LongMap : IDragTarget, IWheelTarget
{
    /// <summary>How much speed a gliding map loses per second, in pixels per frame on a screen that is 1280 pixels high.</summary>
    private const float Deceleration = 10;

    /// <summary>The frame rate on which all speeds in pixels per frame are based, even if the real frame rate is different.</summary>
    private const float FrameRate = 60;

    /// <summary>The speed that one step of the mouse wheel gives to a map at rest.</summary>
    private const float WheelSpeed = 16.25f;

    /// <summary>
    /// The highest speed that the mouse wheel can give to the map, reached after five quick steps. Without this limit, a touchpad would scroll too fast
    /// on Linux, which reports a swipe as one step per frame.
    /// </summary>
    private const float MaxWheelSpeed = 36;

    /// <summary>How quickly the measured speed adapts to the finger's speed. After a 60th of a second, half of the difference is gone.</summary>
    private const float SpeedTrackingRate = 41.6f;

    /// <summary>The camera looks above the player's level by this share of the screen's height, so that more of the road ahead is visible.</summary>
    protected const float CameraOffset = 0.1f;

    /// <summary>The speed at which the map glides, in pixels per 60th of a second.</summary>
    private float glideSpeed;

    private float lastPointerY;

    /// <summary>How far the finger has dragged the map since the last frame, in pixels.</summary>
    private float draggedDistance;

    private bool isDragged;
    private Tween? cameraTween;

    /// <summary>Whether <see cref="AutoMoveCamera"/> is moving the camera.</summary>
    public bool IsMoving => cameraTween is { IsDone: false };

    /// <summary>The free space below the lower end of the map, in canvas units.</summary>
    protected virtual float BottomMargin => 0;

    private float BottomMarginInPixels => BottomMargin * Stage.Screen.Size.Y / Canvas.GetFittedSize(Canvas.WordGameSize, null).Y;

    /// <summary>The number of pixels per canvas unit. The canvas is 1280 units high.</summary>
    private static float ScreenUnit => Stage.Screen.Size.Y / Canvas.WordGameSize.Y;

    /// <summary>Moves the camera to a position on the map, but not beyond the map's ends.</summary>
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
            // Measure the speed in every frame. If the finger rests before it is lifted, the map must not glide on.
            var seconds = Stage.Clock.RealDelta;
            var currentSpeed = draggedDistance / Math.Max(seconds * FrameRate, 0.1f);
            glideSpeed = float.Lerp(glideSpeed, currentSpeed, 1 - MathF.Exp(-SpeedTrackingRate * seconds));
            draggedDistance = 0;
            return;
        }
        if (Stage.Input.WasAnythingPressed) glideSpeed = 0;
        // Scroll even if the map doesn't glide. While a tween moves the camera, this creates the parts of the map that come into view.
        Scroll(glideSpeed * Stage.Clock.RealDelta * FrameRate);
        var loss = Stage.Clock.RealDelta * Deceleration * ScreenUnit;
        glideSpeed = Math.Abs(glideSpeed) <= loss ? 0 : glideSpeed - Math.Sign(glideSpeed) * loss;
    }

    /// <summary>Scrolls the map up by this many pixels, or down if the number is negative. The map stops at its ends.</summary>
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

    /// <summary>Shortens a scroll distance so that the map doesn't move beyond its ends. A glide stops there.</summary>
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

    /// <summary>While the map glides, a press only stops it. The press must not click the level under the pointer.</summary>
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
        // On macOS and Windows, a touchpad continues the movement after a swipe by itself, so the map must not add its own glide. Windows reports
        // these movements as fractions of a step.
        if (Stage.Input.HasPreciseScrolling || steps.Y % 1 != 0)
        {
            glideSpeed = 0;
            Scroll(-steps.Y * Scroller.WheelStep * ScreenUnit);
            return true;
        }
        // The length of a glide grows with the square of its speed. Adding up the squares makes each step of the wheel scroll equally far.
        var signedSquare = glideSpeed * Math.Abs(glideSpeed) - steps.Y * WheelSpeed * WheelSpeed * ScreenUnit * ScreenUnit;
        // A glide after a drag may already be faster than the limit for the mouse wheel. The wheel must not slow it down.
        var maxSpeed = Math.Max(MaxWheelSpeed * ScreenUnit, Math.Abs(glideSpeed));
        // A step of the wheel against the glide stops the map, if it is too weak to reverse the direction.
        var isStillGlidingBack = signedSquare * steps.Y > 0;
        glideSpeed = isStillGlidingBack ? 0 : Math.Sign(signedSquare) * Math.Min(MathF.Sqrt(Math.Abs(signedSquare)), maxSpeed);
        return true;
    }
}
