namespace Quillet.Game.SideGames;

// When the plane has landed on the map, something may open by itself: prizes of an earlier week, a tutorial (guide), or a gift that the player
// has earned.
public sealed partial class UITileGameStart
{
    private const float GiftDelay = 0.5f;

    /// <summary>How long the map scrolls to a level, or past each level on the way to a gift.</summary>
    private const float ScrollDuration = 0.4f;

    private const float MaxScrollDuration = 2;

    /// <summary>The coroutine that scrolls to a level or a gift.</summary>
    private Coroutine? scrollCoroutine;

    private void ShowPopup()
    {
        scrollCoroutine?.Stop();
        if (!isOpen || TryShowLeftoverPrizes() || TryShowGuide()) return;
        scrollCoroutine = StartCoroutine(OpenFirstGift());
    }

    private static bool TryShowLeftoverPrizes()
    {
        var prizes = Hub.LeftoverPrizes;
        if (prizes.Count == 0) return false;
        Hub.LeftoverPrizes = [];
        PageManager.Instance?.OpenUI("UITileGameReward", new TileGameRewardParam(prizes));
        return true;
    }

    private bool TryShowGuide()
    {
        if (Hub.CanGuideActivityOpen)
        {
            Hub.CanGuideActivityOpen = false;
            return StartGuideAt(SideGame.Current!.StartTextId, startButton, startButton.Press);
        }
        var reason = (pageParam as TileGameStartParams)?.OpenReason;
        var hasEarnedFirstGift = reason == OpenReason.LevelPass && Hub.HasGift(Hub.PlayingLevel) && Hub.OpenedGifts.Count == 0;
        if (hasEarnedFirstGift) return TryGuideGift();
        // The other tutorials ask the player to start a level. After the end of the week, levels can't be played.
        if (!Hub.IsDuringOpenTime) return false;
        return reason switch
        {
            OpenReason.LevelPass => TryGuideNextLevel() || TryGuideReplay(),
            OpenReason.Normal or OpenReason.LevelFail => TryGuideNextLevel(),
            _ => false,
        };
    }

    private bool TryGuideGift()
    {
        if (!Hub.CanGuideCheckPointGift) return false;
        if (Hub.CheckPointGifts() is not [.., var level] || map.FindMapItem(level) is not UIMapItemCheck gift) return false;
        Hub.CanGuideCheckPointGift = false;
        return StartGuideAt(TextId.OpenGift, gift.Gift, gift.OpenGift);
    }

    private bool TryGuideNextLevel()
    {
        if (!Hub.CanGuideQuickEnterLevel || Hub.CurLevel <= Hub.BeginLevelId) return false;
        Hub.CanGuideQuickEnterLevel = false;
        return StartGuideAt(TextId.PlayNextLevel, startButton, startButton.Press);
    }

    /// <summary>Explains that levels can be replayed. The tutorial points at the first level of which the player hasn't earned all stars.</summary>
    private bool TryGuideReplay()
    {
        if (!Hub.CanGuideRepeatPlay || Hub.CheckPointGifts().Count > 0) return false;
        if (map.FindFirstItemWithMissingStars() is not { } level) return false;
        Hub.CanGuideRepeatPlay = false;
        scrollCoroutine = StartCoroutine(ScrollAndPoint(level));
        return true;
    }

    private IEnumerator<Wait> ScrollAndPoint(UIMapItem level)
    {
        using (Stage.Input.LockPointer("the map scrolls to a level")) yield return Wait.For(map.ScrollTo(level.LevelId, ScrollDuration));
        StartGuideAt(TextId.ReplayForStars, level, level.Press);
    }

    /// <summary>Starts a tutorial with a single step. Always returns true, so that callers can return the result.</summary>
    /// <param name="press">Called when the player taps the target.</param>
    private bool StartGuideAt(int textId, Node target, Action press)
    {
        var guide = Node.Add(new UITileGameGuide { CanSkip = true });
        guide.AddGuideStep(new(LanguageManager.Get(textId)) { Target = target, IsNeedArrow = true, OnClickMaskAction = press });
        guide.StartGuide();
        return true;
    }

    /// <summary>Scrolls to the first gift that can be opened, and opens it. The player opens any others.</summary>
    private IEnumerator<Wait> OpenFirstGift()
    {
        UIMapItemCheck? gift;
        using (Stage.Input.LockPointer("a gift is due"))
        {
            if (Hub.CheckPointGifts() is not [var level, ..]) yield break;
            yield return Wait.Seconds(GiftDelay);
            var distance = Math.Abs(JourneyMap.PlaneLevel - level);
            yield return Wait.For(map.ScrollTo(level, Math.Min(distance * ScrollDuration, MaxScrollDuration)));
            // Let the map create the section if it has just come into view.
            yield return Wait.Frame;
            gift = map.FindMapItem(level) as UIMapItemCheck;
        }
        gift?.OpenGift();
    }
}
