namespace Quillet.Game.SideGames;

// The tutorials on the map. They show the player how to start a level, open a gift, and earn more stars.
public sealed partial class UITileGameStart
{
    /// <summary>Starts the tutorial that is due. Returns false if there is none.</summary>
    private bool TryShowGuide()
    {
        if (TryGuideFirstLevel()) return true;
        var reason = (pageParam as TileGameStartParams)?.OpenReason;
        var hasWon = reason == OpenReason.LevelPass;
        var hasEarnedFirstGift = hasWon && Hub.HasGift(Hub.PlayingLevel) && Hub.OpenedGifts.Count == 0;
        if (hasEarnedFirstGift) return TryGuideGift();

        // The other tutorials ask the player to start a level. This isn't possible after the puzzle game has closed.
        if (!Hub.IsDuringOpenTime) return false;
        if (hasWon) return TryGuideNextLevel() || TryGuideReplay();
        return reason is OpenReason.LevelFail or OpenReason.Normal && TryGuideNextLevel();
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
        if (map.FindLevelButton(levelsWithGifts[^1]) is not UIMapItemCheck gift) return false;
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
        var level = map.FindFirstLevelWithMissingStars();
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
}
