/*
 * Picks one thing to show when Greet runs: leftover prizes first, then a tutorial, then a waiting
 * gift. ShowRest and TryShowGuide return true when they have taken the turn, which ends the
 * search. A tutorial clears its flag in Hub before it appears, so that it doesn't come up again at
 * the next greeting. Scrolling needs time, so those steps run as a coroutine kept in greeting,
 * which the next call stops.
 */
namespace Quillet.Game.SideGames;

// What speaks by itself once the plane has landed: a guide, or else a gift that is due.
public sealed partial class UITileGameStart
{
    private const float Pause = 0.5f, ScrollTime = 0.4f;

    private Coroutine? greeting;

    private void Greet()
    {
        greeting?.Stop();
        if (!isOpen || ShowRest() || TryShowGuide()) return;
        greeting = StartCoroutine(tryOpenGifts());
    }

    private static bool ShowRest()
    {
        if (Hub.LeftoverPrizes is not { Count: > 0 } rest) return false;
        // Empty the list before the page opens, or the next greeting would show the same prizes
        // again.
        Hub.LeftoverPrizes = [];
        PageManager.Instance?.OpenUI("UITileGameReward", new TileGameRewardParam(rest));
        return true;
    }

    private bool TryShowGuide()
    {
        if (Hub.CanGuideActivityOpen)
        {
            Hub.CanGuideActivityOpen = false;
            return Point(SideGame.Current!.StartTextId, startButton, startButton.Press);
        }
        // The order matters: the gift guide stands above the check of the opening time, so it can
        // still appear after the game has closed. If GuideGift returns false, no later case is
        // tried.
        return Reason(pageParam) switch
        {
            OpenReason.LevelPass when Hub.HasGift(Hub.PlayingLevel) && Hub.OpenedGifts.Count == 0 => GuideGift(),
            // Nobody can play what it would point at.
            _ when !Hub.IsDuringOpenTime => false,
            OpenReason.LevelPass => GuideNextLevel() || GuideReplay(),
            OpenReason.Normal or OpenReason.LevelFail => GuideNextLevel(),
            _ => false,
        };
    }

    private bool GuideGift()
    {
        if (!Hub.CanGuideCheckPointGift || Hub.CheckPointGifts() is not [.., var level]
            || map.GetMapItemByLevelId(level) is not UIMapItemCheck gift) return false;
        Hub.CanGuideCheckPointGift = false;
        return Point(95039, gift.Gift, gift.OpenGift);
    }

    private bool GuideNextLevel()
    {
        if (!Hub.CanGuideQuickEnterLevel || Hub.CurLevel <= Hub.BeginLevelId) return false;
        Hub.CanGuideQuickEnterLevel = false;
        return Point(95038, startButton, startButton.Press);
    }

    /// <summary>Points at a level that still has stars to give.</summary>
    private bool GuideReplay()
    {
        // While a gift waits, this returns false, so that Greet goes on to tryOpenGifts.
        if (!Hub.CanGuideRepeatPlay || Hub.CheckPointGifts().Count > 0 || map.GetFirstLevelItemLessStar() is not { } level) return false;
        Hub.CanGuideRepeatPlay = false;
        greeting = StartCoroutine(ScrollAndPoint(level));
        return true;
    }

    private IEnumerator<Wait> ScrollAndPoint(UIMapItem level)
    {
        // The lock ends with the scrolling, before the guide that waits for a tap.
        using (Stage.Input.LockPointer("the map scrolls to a level")) yield return Wait.For(map.ScrollTo(level.LevelId, ScrollTime));
        Point(95064, level, level.Press);
    }

    private bool Point(int text, Node target, Action act)
    {
        var guide = Node.Add(new UITileGameGuide { CanSkip = true });
        guide.AddGuideStep(new(LanguageManager.Get(text)) { Target = target, IsNeedArrow = true, OnClickMaskAction = act });
        guide.StartGuide();
        return true;
    }

    /// <summary>The oldest gift that waits. One at most opens by itself.</summary>
    private IEnumerator<Wait> tryOpenGifts()
    {
        UIMapItemCheck? gift;
        using (Stage.Input.LockPointer("a gift is due"))
        {
            if (Hub.CheckPointGifts() is not [var level, ..]) yield break;
            yield return Wait.Seconds(Pause);
            // Scrolling takes 0.4 seconds per level, up to 2: three levels take 1.2 seconds, five
            // or more take 2.
            yield return Wait.For(map.ScrollTo(level, Math.Min(Math.Abs(JourneyMap.showingLevelId - level) * ScrollTime, 2)));
            // Its section may just have come into view.
            yield return Wait.Frame;
            gift = map.GetMapItemByLevelId(level) as UIMapItemCheck;
        }
        gift?.OpenGift();
    }
}
