namespace Quillet.Game.SideGames;

// The plane's flight from the level where the player saw it last to the present one.
public sealed partial class JourneyMap
{
    private const float TakeoffDelay = 1, FlightDuration = 0.5f, LandingDuration = 0.5f;
    /// <summary>On a longer flight the plane skips some of the levels between.</summary>
    private const int MaxHops = 10;

    private Coroutine? flight;

    /// <summary>Moves the plane to the player's present level, and then calls <paramref name="landed"/>.</summary>
    public void FlyToCurrentLevel(Action landed)
    {
        flight?.Stop();
        flight = StartCoroutine(FlyPlane(landed));
    }

    /// <summary>
    /// Returns where the plane hovers: beside the level, towards the middle of the map. At a gift it stays below the bubble with its contents.
    /// </summary>
    private static Vec2 GetPlanePosition(int level)
    {
        var levelPosition = UIMapSection.GetLevelPosition(level);
        var hasGift = AppFacade.Instance.ConfigManager.GetTileLevelConfigById(level) is { Checkpoint: 1 };
        return levelPosition + (hasGift ? new Vec2(-MathF.Sign(levelPosition.X) * 205, -30) : (-MathF.Sign(levelPosition.X) * 150, 128));
    }

    /// <summary>Returns the heading of the hovering plane, in degrees. It points towards the next island.</summary>
    private static float GetParkedHeading(int level) => MathF.Sign(UIMapSection.GetLevelPosition(level).X) * 42;

    private IEnumerator<Wait> FlyPlane(Action landed)
    {
        using (Stage.Input.LockPointer("the plane flies"))
        {
            var start = PlaneLevel;
            var distance = Math.Abs(DestinationLevel - start);
            // 1 for up, -1 for down.
            var direction = Math.Sign(DestinationLevel - start);
            var hops = Math.Min(distance, MaxHops);
            yield return Wait.Seconds(TakeoffDelay);
            Sound.instance?.Play(direction > 0 ? Sound.Tile.Tile_Plane_Advance : Sound.Tile.Tile_Plane_GetBack, 1);
            mapSections.ForEach(section => section.OnPlaneTookOff(start));
            for (var i = 0; i < hops; i++)
            {
                var passedLevel = PlaneLevel;
                PlaneLevel = start + direction * (distance * (i + 1) / hops);
                yield return Wait.For(FlyTo(PlaneLevel, FlightDuration / hops, GetEasing(i, hops)));
                while (passedLevel != PlaneLevel)
                {
                    passedLevel += direction;
                    mapSections.ForEach(section => section.OnPlanePassed(passedLevel, direction > 0));
                }
            }
            plane.TurnTo(GetParkedHeading(PlaneLevel), LandingDuration);
            LastUnlockedLevel = Math.Max(LastUnlockedLevel, PlaneLevel);
            RefreshLevels();
            yield return Wait.Seconds(LandingDuration);
        }
        landed();
    }

    private static Easing GetEasing(int hop, int hopCount)
    {
        if (hop == 0) return Ease.SineIn;
        return hop == hopCount - 1 ? Ease.SineOut : Ease.QuadOut;
    }

    private Tween FlyTo(int level, float seconds, Easing ease)
    {
        var (from, to) = (plane.Position, GetPlanePosition(level));
        plane.TurnTo(MathF.Atan2(from.X - to.X, to.Y - from.Y) * (180 / MathF.PI), Math.Min(seconds, 0.2f));
        ScrollTo(level, seconds).Ease(ease);
        return plane.MoveTo(to, seconds).Ease(ease);
    }
}
