namespace Quillet.Game;

// Scrolls the map: it follows the finger, glides on after release, and stops at both ends.
public abstract partial class LongMap : IDragTarget, IWheelTarget
{
    /// <summary>The camera looks above the player's level by this share of the screen's height, so that more of the road ahead is visible.</summary>
    protected const float CameraOffset = 0.1f;

    private readonly MapGlide glide = new();

    /// <summary>A copy of the list of pieces for the loop in <see cref="Scroll"/>, because the loop adds and removes pieces.</summary>
    private readonly List<MapPiece> piecesToUpdate = [];

    private float lastPointerY;

    /// <summary>How far the finger has dragged the map since the last frame, in pixels.</summary>
    private float draggedDistance;

    private bool isDragged;
    private bool isCurrentLevelVisible;
    private Tween? cameraTween;

    /// <summary>Whether <see cref="AutoMoveCamera"/> is moving the camera.</summary>
    public bool IsMoving => cameraTween is { IsDone: false };

    /// <summary>The free space below the lower end of the map, in canvas units.</summary>
    protected virtual float BottomMargin => 0;

    private float BottomMarginInPixels => BottomMargin * Stage.Screen.Size.Y / Canvas.GetFittedSize(Canvas.WordGameSize, null).Y;

    /// <summary>The number of pixels per canvas unit. The canvas is 1280 units high.</summary>
    public static float ScreenUnit => Stage.Screen.Size.Y / Canvas.WordGameSize.Y;

    /// <summary>Moves the camera to a position on the map, but not beyond the map's ends.</summary>
    public Tween AutoMoveCamera(Vec2 target, float duration)
    {
        StopMotion();
        var targetY = LimitCameraToEnds(target.Y + mapCamera.RealViewHeight * CameraOffset);
        cameraTween = this.TweenValue(mapCamera.Y, targetY, duration, y => mapCamera.Y = y).Ease(Ease.CubicInOut);
        return cameraTween;
    }

    /// <summary>Returns the nearest height at which the camera doesn't show anything beyond the map's ends.</summary>
    private float LimitCameraToEnds(float y)
    {
        if (loadedPieces.TryGetValue(0, out var first))
        {
            var lowest = first.LowerEnd.Y + mapCamera.RealViewHeight * (0.5f - BottomMarginInPixels / Stage.Screen.Size.Y);
            y = Math.Max(y, lowest);
        }
        if (loadedPieces.TryGetValue(PieceCount - 1, out var last)) y = Math.Min(y, last.UpperEnd.Y - mapCamera.RealViewHeight / 2);
        return y;
    }

    private void StopMotion()
    {
        cameraTween?.Kill();
        glide.Stop();
    }

    protected override void OnUpdate()
    {
        var seconds = Stage.Clock.RealDelta;
        if (isDragged)
        {
            glide.FollowFinger(draggedDistance, seconds);
            draggedDistance = 0;
            return;
        }
        if (Stage.Input.WasAnythingPressed) glide.Stop();
        // Scroll even if the map doesn't glide. While a tween moves the camera, this creates the parts of the map that come into view.
        Scroll(glide.GetDistance(seconds));
        glide.SlowDown(seconds);
    }

    /// <summary>Scrolls the map up by this many pixels, or down if the number is negative. The map stops at its ends.</summary>
    private void Scroll(float distance)
    {
        mapCamera.Y -= LimitToEnds(distance) * mapCamera.RealViewHeight / Stage.Screen.Size.Y;

        piecesToUpdate.Clear();
        piecesToUpdate.AddRange(loadedPieces.Values);
        foreach (var piece in piecesToUpdate) piece.OnPositionChanged();

        var isVisibleNow = CurrentLevelIsVisible();
        if (isVisibleNow == isCurrentLevelVisible) return;
        isCurrentLevelVisible = isVisibleNow;
        EventDispatcher.TriggerEvent(GlobalEvents.MapCurrentLevelVisible, isCurrentLevelVisible);
    }

    /// <summary>Shortens a scroll distance so that the map doesn't move beyond its ends. A glide stops there.</summary>
    private float LimitToEnds(float distance)
    {
        if (loadedPieces.TryGetValue(0, out var first))
        {
            var lowerEnd = GetScreenPosition(first.LowerEnd).Y;
            if (distance + lowerEnd >= BottomMarginInPixels)
            {
                glide.Stop();
                distance = BottomMarginInPixels - lowerEnd;
            }
        }
        if (loadedPieces.TryGetValue(PieceCount - 1, out var last))
        {
            var upperEnd = GetScreenPosition(last.UpperEnd).Y;
            if (distance + upperEnd <= Stage.Screen.Size.Y)
            {
                glide.Stop();
                distance = Stage.Screen.Size.Y - upperEnd;
            }
        }
        return distance;
    }

    // ---- the pointer ----

    /// <summary>While the map glides, a press only stops it. The press must not click the level under the pointer.</summary>
    bool IDragTarget.StartsDragOnPress => glide.IsFast;

    bool IDragTarget.WantsDrag(Vec2 direction) => true;

    void IDragTarget.OnDragStart(Vec2 screenPosition)
    {
        StopMotion();
        isDragged = true;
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
        glide.Stop();
    }

    bool IWheelTarget.OnWheel(Vec2 steps)
    {
        if (steps.Y == 0) return true;
        cameraTween?.Kill();
        // On macOS and Windows, a touchpad continues the movement after a swipe by itself, so the map must not add its own glide. Windows reports
        // these movements as fractions of a step.
        if (Stage.Input.HasPreciseScrolling || steps.Y % 1 != 0)
        {
            glide.Stop();
            Scroll(-steps.Y * Scroller.WheelStep * ScreenUnit);
            return true;
        }
        glide.AddWheelSteps(steps.Y);
        return true;
    }
}
