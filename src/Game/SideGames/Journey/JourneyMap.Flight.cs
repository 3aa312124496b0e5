namespace Quillet.Game.SideGames;

// Flies the plane on the map to the next level.
public sealed partial class JourneyMap
{
    private const float TakeoffDelay = 1, FlightDuration = 0.5f, LandingDuration = 0.5f, MaxTurnDuration = 0.2f;

    /// <summary>The maximum number of stops on one flight. On a long flight, the plane doesn't stop at every level.</summary>
    private const int MaxHops = 10;

    /// <summary>The direction in which the plane points while it waits at a level, in degrees to the left or right.</summary>
    private const float ParkedHeading = 42;

    // Where the plane waits at a level: how far it is beside the level's button, and how far above it. At a level with a gift, the plane is lower, so that
    // it stays below the preview of the gift's contents.
    private static readonly Vec2 ParkingOffset = (150, 128), ParkingOffsetAtGift = (205, -30);

    private Coroutine? flight;

    /// <summary>Flies the plane to the next level that the player has to win.</summary>
    public void FlyToCurrentLevel(Action onLanded)
    {
        flight?.Stop();
        flight = StartCoroutine(FlyPlane(onLanded));
    }

    /// <summary>Returns where the plane waits at a level: beside the level's button, towards the middle of the map.</summary>
    private static Vec2 GetPlanePosition(int level)
    {
        var levelPosition = UIMapSection.GetLevelPosition(level);
        var hasGift = AppFacade.Instance.ConfigManager.GetTileLevelConfigById(level) is { HasGift: true };
        // -1 if the middle of the map is on the left of the level, 1 if it is on the right.
        var towardsMiddle = -MathF.Sign(levelPosition.X);
        var offset = hasGift ? ParkingOffsetAtGift : ParkingOffset;
        return levelPosition + (towardsMiddle * offset.X, offset.Y);
    }

    private static float GetParkedHeading(int level) => MathF.Sign(UIMapSection.GetLevelPosition(level).X) * ParkedHeading;

    private IEnumerator<Wait> FlyPlane(Action onLanded)
    {
        using (Stage.Input.LockPointer("the plane flies"))
        {
            var start = PlaneLevel;
            var distance = Math.Abs(DestinationLevel - start);
            // 1 if the plane flies up the map, -1 if it flies down.
            var direction = Math.Sign(DestinationLevel - start);
            var hops = Math.Min(distance, MaxHops);
            yield return Wait.Seconds(TakeoffDelay);
            Sound.Instance?.Play(direction > 0 ? Sound.Tile.Tile_Plane_Advance : Sound.Tile.Tile_Plane_GetBack, 1);
            mapSections.ForEach(section => section.OnPlaneTookOff(start));
            for (var i = 0; i < hops; i++)
            {
                var previousLevel = PlaneLevel;
                var flownDistance = distance * (i + 1) / hops;
                PlaneLevel = start + direction * flownDistance;
                yield return Wait.For(FlyTo(PlaneLevel, FlightDuration / hops, GetEasing(i, hops)));
                UpdatePassedLevels(previousLevel, direction);
            }

            plane.TurnTo(GetParkedHeading(PlaneLevel), LandingDuration);
            LastUnlockedLevel = Math.Max(LastUnlockedLevel, PlaneLevel);
            RefreshLevels();
            yield return Wait.Seconds(LandingDuration);
        }
        onLanded();
    }

    /// <summary>Updates the levels that the plane has passed since its last stop.</summary>
    /// <param name="direction">1 if the plane flies up the map, -1 if it flies down.</param>
    private void UpdatePassedLevels(int lastStop, int direction)
    {
        var level = lastStop;
        while (level != PlaneLevel)
        {
            level += direction;
            foreach (var section in mapSections) section.OnPlanePassed(level, isForward: direction > 0);
        }
    }

    private static Easing GetEasing(int hop, int hopCount)
    {
        if (hop == 0) return Ease.SineIn;
        return hop == hopCount - 1 ? Ease.SineOut : Ease.QuadOut;
    }

    private Tween FlyTo(int level, float seconds, Easing ease)
    {
        var start = plane.Position;
        var end = GetPlanePosition(level);
        var heading = MathF.Atan2(start.X - end.X, end.Y - start.Y) * (180 / MathF.PI);
        plane.TurnTo(heading, Math.Min(seconds, MaxTurnDuration));
        ScrollTo(level, seconds).Ease(ease);
        return plane.MoveTo(end, seconds).Ease(ease);
    }
}
