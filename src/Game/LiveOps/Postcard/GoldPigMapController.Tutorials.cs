namespace Quillet.Game.Postcards;

// The tutorials that point at places on the map.
public sealed partial class GoldPigMapController
{
    /// <summary>Shows one of the map's tutorials if the player hasn't seen it yet.</summary>
    /// <param name="hasWonFirstLevel">Whether the player has just won the first level. The tutorial then shows how to open the next one.</param>
    private IEnumerator<Wait> ShowTutorial(bool hasWonFirstLevel)
    {
        if (HasWonAllLevels) yield break;
        if (hasWonFirstLevel)
            yield return Wait.For(PointAt(() => GetLevelPosition(CurLevelIndex), "Here is your next level. Tap it to play!", EnterLevel));
        else if (!PostcardEvent.MapGiftGuideShown.Value && FindNextGift() is { } giftStop)
        {
            PostcardEvent.MapGiftGuideShown.Value = true;
            yield return Wait.For(PointAt(() => giftStop.BoxPosition, "Gifts wait along the way. Win their levels, and they open!"));
        }
        else if (PostcardEvent.ShowMapGoldPigGuide && FindNextGoldPigs() is { } goldPigStop)
        {
            PostcardEvent.ShowMapGoldPigGuide = false;
            PostcardEvent.MapGoldPigGuideShown.Value = true;
            var levelNumber = goldPigStop.GetLevelIndex() + 1;
            yield return Wait.For(PointAt(() => goldPigStop.Node.WorldPosition, $"More golden pigs hide in level {levelNumber}!"));
        }
        PostcardEvent.ShowMapGoldPigGuide = false;
    }

    private GoldPigMapLevel? FindNextGift() => GetStopsAhead().FirstOrDefault(static stop => stop.HasGift);

    /// <summary>Returns the next level with golden pigs after the player's level, or null if there is none.</summary>
    private GoldPigMapLevel? FindNextGoldPigs() =>
        GetStopsAhead().FirstOrDefault(static stop => stop.levelData is { HasGoldPig: true } && !stop.IsCurrentLevel());

    /// <summary>Shows a tutorial that points at a place on the map, and waits until the player closes it.</summary>
    /// <param name="getPosition">Returns the place in world coordinates. Called in every frame, since the map can move.</param>
    private IEnumerator<Wait> PointAt(Func<Vec2> getPosition, string text, Action? click = null)
    {
        var tutorial = OverlayLayer.Add(new GoldPigMapGiftGuide(() => GetScreenPosition(getPosition()), text, click));
        yield return Wait.Until(() => !tutorial.ActiveInHierarchy);
    }
}
