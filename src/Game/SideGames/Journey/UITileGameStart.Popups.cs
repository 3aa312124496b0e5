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
            gift = map.FindLevelButton(level) as UIMapItemCheck;
        }
        gift?.OpenGift();
    }
}
