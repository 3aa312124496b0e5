namespace Quillet.Game.SideGames;

// The plane's way from where it was seen last to where the player is now.
public sealed partial class JourneyMap
{
    private const float Boarding = 1, FlightTime = 0.5f, Landing = 0.5f;
    /// <summary>On a long way it leaps over some islands.</summary>
    private const int MostHops = 10;

    private Coroutine? flight;

    /// <summary>Flies to where the player stands now, and calls.</summary>
    public void FlyToCurrentLevel(Action landed)
    {
        flight?.Stop();
        flight = StartCoroutine(airplaneMove(landed));
    }

    /// <summary>The plane hovers beside its level, on the side towards the middle; where a gift tells what is in it, below its bubble.</summary>
    private static Vec2 Berth(int level)
    {
        var place = UIMapSection.GetLevelPosition(level);
        var hasGift = AppFacade.Instance.ConfigManager.GetTileLevelConfigById(level) is { Checkpoint: 1 };
        return place + (hasGift ? new Vec2(-MathF.Sign(place.X) * 205, -30) : (-MathF.Sign(place.X) * 150, 128));
    }

    /// <summary>Its nose points to the next island.</summary>
    private static float Outlook(int level) => MathF.Sign(UIMapSection.GetLevelPosition(level).X) * 42;

    private IEnumerator<Wait> airplaneMove(Action landed)
    {
        using (Stage.Input.LockPointer("the plane flies"))
        {
            var (far, way) = (Math.Abs(needToShowLevelId - showingLevelId), Math.Sign(needToShowLevelId - showingLevelId));
            var hops = Math.Min(far, MostHops);
            var start = showingLevelId;
            yield return Wait.Seconds(Boarding);
            Sound.instance?.Play(way > 0 ? Sound.Tile.Tile_Plane_Advance : Sound.Tile.Tile_Plane_GetBack, 1);
            mapSections.ForEach(section => section.OnPlaneTookOff(start));
            for (var i = 0; i < hops; i++)
            {
                var passed = showingLevelId;
                showingLevelId = start + way * (far * (i + 1) / hops);
                yield return Wait.For(Hop(showingLevelId, FlightTime / hops, i == 0 ? Ease.SineIn : i == hops - 1 ? Ease.SineOut : Ease.QuadOut));
                for (; passed != showingLevelId; passed += way) mapSections.ForEach(section => section.OnPlanePassed(passed + way, way > 0));
            }
            airplane.TurnTo(Outlook(showingLevelId), Landing);
            showingMaxLevelId = Math.Max(showingMaxLevelId, showingLevelId);
            Refresh();
            yield return Wait.Seconds(Landing);
        }
        landed();
    }

    private Tween Hop(int level, float seconds, Easing ease)
    {
        var (from, to) = (airplane.Position, Berth(level));
        airplane.TurnTo(MathF.Atan2(from.X - to.X, to.Y - from.Y) * (180 / MathF.PI), Math.Min(seconds, 0.2f));
        ScrollTo(level, seconds).Ease(ease);
        return airplane.MoveTo(to, seconds).Ease(ease);
    }
}
