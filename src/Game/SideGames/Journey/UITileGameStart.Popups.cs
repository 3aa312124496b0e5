namespace Quillet.Game.SideGames;

// Decides what opens automatically on the map: prizes, a tutorial, or a gift that the player has earned.
public sealed partial class UITileGameStart
{
    private const float GiftDelay = 0.5f;

    /// <summary>
    /// How long the map takes to scroll to a level, in seconds. When it scrolls to a gift, it takes this time for each level on the way.
    /// </summary>
    private const float ScrollDuration = 0.4f;

    private const float MaxScrollDuration = 2;

    /// <summary>The coroutine that scrolls the map to a level or a gift.</summary>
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

    /// <summary>Starts the tutorial that is due. Returns false if there is none.</summary>
    private bool TryShowGuide()
    {
        if (TryGuideFirstLevel()) return true;
        var reason = (pageParam as TileGameStartParams)?.OpenReason;
        var hasWon = reason == OpenReason.LevelPass;
        var hasEarnedFirstGift = hasWon && Hub.HasGift(Hub.PlayingLevel) && Hub.OpenedGifts.Count == 0;
        if (hasEarnedFirstGift) return TryGuideGift();
        // The other tutorials ask the player to start a level. This isn't possible after the puzzle game has closed.
        var comesFromLevelOrMap = hasWon || reason is OpenReason.LevelFail or OpenReason.Normal;
        if (!Hub.IsDuringOpenTime || !comesFromLevelOrMap) return false;
        return TryGuideNextLevel() || (hasWon && TryGuideReplay());
    }

    private bool TryGuideFirstLevel()
    {
        if (!Hub.CanGuideActivityOpen) return false;
        Hub.CanGuideActivityOpen = false;
        StartGuideAt(SideGame.Current!.StartTextId, startButton, startButton.Press);
        return true;
    }

    private bool TryGuideGift()
    {
        if (!Hub.CanGuideCheckPointGift) return false;
        var levelsWithGifts = Hub.CheckPointGifts();
        if (levelsWithGifts.Count == 0) return false;
        if (map.FindMapItem(levelsWithGifts[^1]) is not UIMapItemCheck gift) return false;
        Hub.CanGuideCheckPointGift = false;
        StartGuideAt(TextId.OpenGift, gift.Gift, gift.OpenGift);
        return true;
    }

    private bool TryGuideNextLevel()
    {
        if (!Hub.CanGuideQuickEnterLevel || Hub.CurLevel <= Hub.BeginLevelId) return false;
        Hub.CanGuideQuickEnterLevel = false;
        StartGuideAt(TextId.PlayNextLevel, startButton, startButton.Press);
        return true;
    }

    /// <summary>Starts a tutorial that shows the player how to earn more stars by playing a won level again.</summary>
    private bool TryGuideReplay()
    {
        if (!Hub.CanGuideRepeatPlay || Hub.CheckPointGifts().Count > 0) return false;
        var level = map.FindFirstItemWithMissingStars();
        if (level is null) return false;
        Hub.CanGuideRepeatPlay = false;
        scrollCoroutine = StartCoroutine(ScrollAndPoint(level));
        return true;
    }

    private IEnumerator<Wait> ScrollAndPoint(UIMapItem level)
    {
        using (Stage.Input.LockPointer("the map scrolls to a level")) yield return Wait.For(map.ScrollTo(level.LevelId, ScrollDuration));
        StartGuideAt(TextId.ReplayForStars, level, level.Press);
    }

    /// <summary>Starts a tutorial that asks the player to tap something.</summary>
    /// <param name="press">Called when the player taps the target.</param>
    private void StartGuideAt(int textId, Node target, Action press)
    {
        var guide = Node.Add(new UITileGameGuide { CanSkip = true });
        guide.AddGuideStep(new(LanguageManager.Get(textId)) { Target = target, IsNeedArrow = true, OnClickMaskAction = press });
        guide.StartGuide();
    }

    /// <summary>Scrolls the map to the first gift that the player has earned, and opens it.</summary>
    private IEnumerator<Wait> OpenFirstGift()
    {
        UIMapItemCheck? gift;
        using (Stage.Input.LockPointer("a gift is due"))
        {
            var levelsWithGifts = Hub.CheckPointGifts();
            if (levelsWithGifts.Count == 0) yield break;
            var level = levelsWithGifts[0];
            yield return Wait.Seconds(GiftDelay);
            var distance = Math.Abs(JourneyMap.PlaneLevel - level);
            yield return Wait.For(map.ScrollTo(level, Math.Min(distance * ScrollDuration, MaxScrollDuration)));
            // The map creates its parts when they come into view. Wait until it has created the part with the gift.
            yield return Wait.Frame;
            gift = map.FindMapItem(level) as UIMapItemCheck;
        }
        gift?.OpenGift();
    }
}
